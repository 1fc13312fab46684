import {
  NavigationContext,
  NavigationRouteContext,
  PreventRemoveContext,
} from '@react-navigation/native';
import { useContext, type ReactNode } from 'react';

import { KeepMounted } from '@/common/use-keep-mounted';

import { BlockSubmit } from '../forms/use-block-submit';

/**
 * A layer is rendered in `OverlayHost`, outside of its screen's component tree. These contexts are
 * passed on to it, so that its content finds its screen's navigation and form.
 */
export const useScreenContexts = () => ({
  navigation: useContext(NavigationContext),
  route: useContext(NavigationRouteContext),
  preventRemove: useContext(PreventRemoveContext),
  keepMounted: useContext(KeepMounted),
  blockSubmit: useContext(BlockSubmit),
});

type Props = { contexts: ReturnType<typeof useScreenContexts>; children: ReactNode };

export const InScreen = ({ contexts, children }: Props) => (
  <NavigationContext value={contexts.navigation}>
    <NavigationRouteContext value={contexts.route}>
      <PreventRemoveContext value={contexts.preventRemove}>
        <KeepMounted value={contexts.keepMounted}>
          <BlockSubmit value={contexts.blockSubmit}>{children}</BlockSubmit>
        </KeepMounted>
      </PreventRemoveContext>
    </NavigationRouteContext>
  </NavigationContext>
);
