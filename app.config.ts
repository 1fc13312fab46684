import type { ExpoConfig } from 'expo/config';

import { version } from './package.json';

/** A typeface that Android has before the first text is drawn, under the name that styles use. */
const typeface = (fontFamily: string, file: string, weight = 400) => ({
  fontFamily,
  fontDefinitions: [{ path: `./node_modules/${file}`, weight }],
});

const MANROPE = '@expo-google-fonts/manrope';
const ICONS = '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts';

const [major, minor, patch] = version.split('.').map(Number);
/** A store takes each number once, and only a higher one than before. */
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
    // Push messages need the file of the Google project; without it the app builds and runs too.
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
            // The icon sets of most screens; the others come with their first icon.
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
        // The app's own first picture goes on from here.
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
        // Only iPhones older than any that runs the app show it.
        locationAlwaysPermission: false,
        // Never asked for. But the library holds code for it, and the App Store refuses an app that
        // has such code and no text (ITMS-90683).
        motionUsagePermission: 'Your movements are not read.',
      },
    ],
    [
      'expo-notifications',
      {
        defaultChannel: 'com.tarnwick.kxworks',
        // Android draws only its outline, in the colour.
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
