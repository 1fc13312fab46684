import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { showSuccess } from '@/api/show-success';
import { useThemeColors } from '@/common/theme';
import { useIsScreenFocused } from '@/common/use-is-screen-focused';
import { useKeepMounted } from '@/common/use-keep-mounted';

import { PrimaryButton } from '../buttons';
import { Icon } from '../icons/icon';
import { PrimaryText } from '../text';
import { Sheet, SheetScroll } from './sheet';

type Props = {
  /** What was done, as a rule the service's own message. */
  title: string;
  /** Where to find the result. */
  subtitle?: string;
  button?: { title: string; onPress: () => void };
  children?: ReactNode;
};

/** The result of a submit: a check mark, then the texts one after the other. */
function SuccessFlash({ title, subtitle, button, children }: Props) {
  const colors = useThemeColors();
  return (
    <View style={styles.panel}>
      <View aria-hidden style={[styles.ring, { backgroundColor: colors.borderColor }]}>
        <View style={[styles.disc, { backgroundColor: colors.titleText }]}>
          <Icon name="check" type="MaterialIcons" size={50} color={colors.primaryBackground} />
        </View>
      </View>
      <Arriving key={`title ${title}`} after={500}>
        <PrimaryText
          role="status"
          // Already large: scaled up, it would push the button out of view.
          allowFontScaling={false}
          style={[styles.title, { color: colors.titleText }]}
        >
          {title}
        </PrimaryText>
        {children}
      </Arriving>
      <Arriving key={`subtitle ${subtitle}`} after={600}>
        <PrimaryText style={[styles.subtitle, { color: colors.secondaryText }]}>
          {subtitle}
        </PrimaryText>
      </Arriving>
      {button && (
        <Arriving after={700}>
          <PrimaryButton {...button} />
        </Arriving>
      )}
    </View>
  );
}

const rise = {
  from: { opacity: 0, transform: [{ translateY: 20 }] },
  to: { opacity: 1, transform: [{ translateY: 0 }] },
};

const Arriving = ({ after, children }: { after: number; children: ReactNode }) => (
  <Animated.View style={[styles.arriving, animated.rising, { animationDelay: after }]}>
    {children}
  </Animated.View>
);

type SheetProps = Props & {
  /** Whose record it is: a toast on another screen begins with this name. */
  about?: string;
  open: boolean;
  onClose: () => void;
  /** Runs after the exit animation. Open the next layer or screen here. */
  onClosed?: () => void;
  /** What the cross does, where that is more than closing. */
  onCross?: () => void;
};

/**
 * The success panel in its sheet. If the user has left the screen before it opens, a toast on the
 * current screen tells of the success, and the panel is there when he comes back.
 */
export function SuccessSheet(props: SheetProps) {
  const { about, open, onClose, onClosed, onCross, ...panel } = props;
  useKeepMounted(open, false);
  const inFront = useIsScreenFocused();
  const tellElsewhere = useEffectEvent(() => {
    if (!inFront) showSuccess(panel.title, '', { about });
  });
  useEffect(() => {
    if (open) tellElsewhere();
  }, [open]);
  return (
    <Sheet {...{ open, onClose, onClosed, onCross }} title=" " label={panel.title} height="92%">
      <SheetScroll>
        <SuccessFlash {...panel} />
      </SheetScroll>
    </Sheet>
  );
}

const animated = css.create({
  rising: { animationName: rise, animationDuration: 200, animationFillMode: 'both' },
});

const styles = StyleSheet.create({
  panel: { alignItems: 'center', gap: 24 },
  ring: {
    width: 90,
    height: 90,
    borderRadius: 45,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disc: {
    width: 70,
    height: 70,
    borderRadius: 35,
    alignItems: 'center',
    justifyContent: 'center',
  },
  arriving: { alignSelf: 'stretch', gap: 12 },
  title: { fontFamily: 'Recoleta-Medium', fontSize: 28, lineHeight: 43.5, textAlign: 'center' },
  subtitle: { fontSize: 18, textAlign: 'center' },
});
