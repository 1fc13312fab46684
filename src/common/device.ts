import * as Clipboard from 'expo-clipboard';
import { Linking, Platform } from 'react-native';

import type { HapticType } from '@/platform/haptic-type';
import { triggerHaptic } from '@/platform/haptics';
import { whileDialling } from '@/platform/warn-before-unload';

import { firstPhone, withPlus } from './input';
import { toastRef } from './toast';

type Coordinate = string | number | null | undefined;

const textOf = (value: string | number | null | undefined) => String(value ?? '').trim();

/** Opens the dialler with the first number filled in: only its digits and a leading "+". */
export async function dialCall(
  number: string | number | null | undefined,
  haptic: HapticType = 'impactLight',
) {
  const text = withPlus(firstPhone(textOf(number)).trim());
  const dialled = (/^\D*\+/.test(text) ? '+' : '') + text.replace(/\D/g, '');
  if (!/\d/.test(dialled)) return;
  triggerHaptic(haptic);
  const scheme = Platform.OS === 'ios' ? 'telprompt:' : 'tel:';
  await whileDialling(() => Linking.openURL(scheme + dialled)).catch(() => {});
}

/** Shows a place on the phone's map; false without coordinates. */
export function openMap(latitude: Coordinate, longitude: Coordinate) {
  const place = [textOf(latitude), textOf(longitude)];
  if (!place.every(Boolean)) return false;
  const query = encodeURIComponent(place.join(','));
  Linking.openURL(`https://www.google.com/maps/search/?api=1&query=${query}`).catch(() => {});
  return true;
}

/** Puts the trimmed text on the clipboard; false when it is empty. */
export async function copyToClipboard(
  value: string | number | null | undefined,
  haptic: HapticType = 'notificationSuccess',
): Promise<boolean> {
  const text = textOf(value);
  if (!text) return false;
  await Clipboard.setStringAsync(text);
  triggerHaptic(haptic);
  return true;
}

/** Copies a serial number or family code and says so. */
export async function copySerial(
  value: string | number | null | undefined,
  text = 'Serial has copied!',
) {
  if (await copyToClipboard(value)) toastRef.current?.show({ text });
}
