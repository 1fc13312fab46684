import * as Application from 'expo-application';
import { Linking, Platform } from 'react-native';

const PAGE = `https://play.google.com/store/apps/details?id=${Application.applicationId}`;

export const installedVersion = Application.nativeApplicationVersion ?? '';

/** The HTML of the app's page in Google's store; empty on iPhones. */
export async function readStorePage(): Promise<string> {
  if (Platform.OS !== 'android') return '';
  return (await fetch(`${PAGE}&gl=in`)).text();
}

export const openStorePage = () => Linking.openURL(PAGE).catch(() => {});
