import { configure } from '@testing-library/react-native';

// On a cold cache the first screen takes more than the usual second.
configure({ asyncUtilTimeout: 5000 });

// The side menu's library warns about a React Native module that it still uses.
const warn = console.warn;
console.warn = (...args: unknown[]) => {
  if (!String(args[0]).includes('InteractionManager has been deprecated')) warn(...args);
};
