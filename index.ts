import { registerRootComponent } from 'expo';
import { AppRegistry } from 'react-native';

import { Start } from '@/app/start';

if (!__DEV__) {
  // A member's data must not reach the phone's log.
  const silent = () => {};
  Object.assign(console, {
    log: silent,
    info: silent,
    warn: silent,
    error: silent,
    debug: silent,
  });
}

// The native projects start the component by the app's name, browsers by the usual one.
AppRegistry.registerComponent('kxworks', () => Start);
registerRootComponent(Start);
