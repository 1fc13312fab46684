import { Fraunces_500Medium } from '@expo-google-fonts/fraunces/500Medium';
import { Manrope_400Regular } from '@expo-google-fonts/manrope/400Regular';
import { Manrope_500Medium } from '@expo-google-fonts/manrope/500Medium';
import { Manrope_600SemiBold } from '@expo-google-fonts/manrope/600SemiBold';

export const fonts = {
  'Manrope-Regular': Manrope_400Regular,
  'Manrope-Medium': Manrope_500Medium,
  'Manrope-SemiBold': Manrope_600SemiBold,
  // The titles' own typeface isn't free; this one replaces it.
  'Recoleta-Medium': Fraunces_500Medium,
};
