import type { ExpoConfig } from 'expo/config';

const config: ExpoConfig = {
  name: 'KX',
  slug: 'kxworks',
  scheme: 'kxworks',
  version: '2.8.6',
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  icon: './assets/images/icon.png',
  ios: {
    bundleIdentifier: 'com.tarnwick.kxworks',
    supportsTablet: true,
    infoPlist: { LSApplicationQueriesSchemes: ['tel', 'telprompt'] },
  },
  android: {
    package: 'com.tarnwick.kxworks',
    // Push messages need the file of the Google project; without it the app builds and runs too.
    googleServicesFile: process.env.KX_GOOGLE_SERVICES_FILE,
    adaptiveIcon: {
      foregroundImage: './assets/images/icon-foreground.png',
      backgroundColor: '#D1811F',
    },
    permissions: [
      'ACCESS_FINE_LOCATION',
      'ACCESS_COARSE_LOCATION',
      'ACCESS_BACKGROUND_LOCATION',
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
    'expo-font',
    'expo-sharing',
    [
      'expo-splash-screen',
      {
        image: './assets/images/icon-foreground.png',
        backgroundColor: '#FFFFFF',
        dark: { image: './assets/images/icon-foreground.png', backgroundColor: '#101010' },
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
      },
    ],
    ['expo-notifications', { defaultChannel: 'com.tarnwick.kxworks' }],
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
  ],
};

export default config;
