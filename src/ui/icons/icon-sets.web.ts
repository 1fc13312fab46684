import { lazy } from 'react';

import { loadPart } from '@/common/load-part';

import type { IconSet, IconSets } from './icon-type';

const PAUSE_MS = 2000;

type FontSet = { default: { loadFont: () => Promise<void> } };

/**
 * Waits for the font of a set, since browsers would draw boxes without it, and retries until it is
 * there.
 */
async function withFont<Set extends FontSet>(set: Set): Promise<Set> {
  for (;;) {
    // Expo keeps all fonts in one style element, and each change reloads them all: all texts on the
    // screen would flicker. Without its id Expo leaves this element alone, and makes a new one.
    document.getElementById('expo-generated-fonts')?.removeAttribute('id');
    try {
      await set.default.loadFont();
      return set;
    } catch {
      await new Promise((done) => setTimeout(done, PAUSE_MS));
    }
  }
}

/** If a set can't be loaded, its icons are missing, but the screen still works. */
const fetched = (load: () => Promise<FontSet>) =>
  lazy(
    () =>
      loadPart(load)
        .then(withFont)
        .catch(() => ({ default: () => null })) as Promise<{ default: IconSet }>,
  );

export const iconSets: IconSets = {
  AntDesign: fetched(() => import('@expo/vector-icons/AntDesign')),
  Entypo: fetched(() => import('@expo/vector-icons/Entypo')),
  Feather: fetched(() => import('@expo/vector-icons/Feather')),
  FontAwesome: fetched(() => import('@expo/vector-icons/FontAwesome')),
  FontAwesome6: fetched(() => import('@expo/vector-icons/FontAwesome6')),
  Fontisto: fetched(() => import('@expo/vector-icons/Fontisto')),
  Ionicons: fetched(() => import('@expo/vector-icons/Ionicons')),
  MaterialCommunityIcons: fetched(() => import('@expo/vector-icons/MaterialCommunityIcons')),
  MaterialIcons: fetched(() => import('@expo/vector-icons/MaterialIcons')),
  Octicons: fetched(() => import('@expo/vector-icons/Octicons')),
};
