import type { ExpoConfig } from 'expo/config';

import { version } from './package.json';

/** A typeface that Android has before it draws the first text. Styles use its `fontFamily`. */
const typeface = (fontFamily: string, file: string, weight = 400) => ({
  fontFamily,
  fontDefinitions: [{ path: `./node_modules/${file}`, weight }],
});

const MANROPE = '@expo-google-fonts/manrope';
const ICONS = '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts';

const [major, minor, patch] = version.split('.').map(Number);
/** The stores accept a new build only with a higher number than the last one. */
const build = major * 10_000 + minor * 100 + patch;

const config: ExpoConfig = {
  name: 'KX',
  slug: 'kxworks',
  version,
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  icon: './assets/images/icon.png',
  ios: {
    bundleIdentifier: 'com.tarnwick.kxworks',
    buildNumber: String(build),
    appleTeamId: process.env.KX_APPLE_TEAM,
    supportsTablet: true,
    infoPlist: { LSApplicationQueriesSchemes: ['tel', 'telprompt'] },
  },
  android: {
    package: 'com.tarnwick.kxworks',
    versionCode: build,
    // Only push messages need the Google project's file: the app builds and runs without it.
    googleServicesFile: process.env.KX_GOOGLE_SERVICES_FILE,
    adaptiveIcon: {
      foregroundImage: './assets/images/icon-foreground.png',
      backgroundColor: '#D1811F',
    },
    permissions: [
      'ACCESS_FINE_LOCATION',
      'ACCESS_COARSE_LOCATION',
      'CAMERA',
      'POST_NOTIFICATIONS',
      'VIBRATE',
    ],
    blockedPermissions: ['RECORD_AUDIO', 'SYSTEM_ALERT_WINDOW'],
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/images/favicon.png' },
  experiments: { reactCompiler: true },
  plugins: [
    'expo-asset',
    [
      'expo-font',
      {
        android: {
          fonts: [
            typeface('Manrope-Regular', `${MANROPE}/400Regular/Manrope_400Regular.ttf`),
            typeface('Manrope-Medium', `${MANROPE}/500Medium/Manrope_500Medium.ttf`, 500),
            typeface('Manrope-SemiBold', `${MANROPE}/600SemiBold/Manrope_600SemiBold.ttf`, 600),
            typeface(
              'Recoleta-Medium',
              '@expo-google-fonts/fraunces/500Medium/Fraunces_500Medium.ttf',
              500,
            ),
            // The icon sets that most screens use. Any other set is loaded with its first icon.
            typeface('material', `${ICONS}/MaterialIcons.ttf`),
            typeface('ionicons', `${ICONS}/Ionicons.ttf`),
            typeface('feather', `${ICONS}/Feather.ttf`),
          ],
        },
      },
    ],
    'expo-sharing',
    [
      'expo-splash-screen',
      {
        // The app's own first screen continues with this picture.
        image: './assets/images/splashNewLight.png',
        imageWidth: 200,
        backgroundColor: '#FFFFFF',
        dark: { image: './assets/images/splashNewDark.png', backgroundColor: '#101010' },
      },
    ],
    ['expo-secure-store', { configureAndroidBackup: false, faceIDPermission: false }],
    [
      'expo-location',
      {
        locationWhenInUsePermission:
          'Your position is sent with sign-in, visits, reaches and new entries.',
        locationAlwaysAndWhenInUsePermission:
          'Your position is sent with sign-in, visits, reaches and new entries.',
        // Only iOS versions that are too old for this app show this text.
        locationAlwaysPermission: false,
        // The app never asks for this. But the library contains code for it, and the App Store
        // rejects an app that has such code and no text (ITMS-90683).
        motionUsagePermission: 'Your movements are not read.',
      },
    ],
    [
      'expo-notifications',
      {
        defaultChannel: 'com.tarnwick.kxworks',
        // Android uses only the icon's shape, and fills it with `color`.
        icon: './assets/images/notification.png',
        color: '#D1811F',
      },
    ],
    [
      'expo-image-picker',
      {
        cameraPermission: 'Photos of identity documents and forms are taken with the camera.',
        photosPermission: 'Photos of identity documents and forms can be chosen from your library.',
        microphonePermission: false,
      },
    ],
    [
      'react-native-document-scanner-plugin',
      { cameraPermission: 'Photos of identity documents and forms are taken with the camera.' },
    ],
    'react-native-quick-crypto',
    '@react-native-community/datetimepicker',
    './plugins/native-project.js',
    './plugins/library-faults.js',
  ],
};

export default config;
