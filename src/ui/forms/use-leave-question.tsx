import { useNavigation, usePreventRemove, type NavigationAction } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import { useIsScreenFocused } from '@/common/use-is-screen-focused';

import { AlertModal } from '../layers/alert-modal';

/** A sign-out, the user's own or a forced one, waits for nothing. */
function endsSession({ payload }: NavigationAction) {
  const { name, routes } = (payload ?? {}) as { name?: string; routes?: { name: string }[] };
  return (routes?.[0]?.name ?? name) === 'Auth';
}

/**
 * Asks before navigation discards a half-filled form, whatever leads away from it for good: draw
 * what this returns in the screen. `sending`: the form is in flight, and lost only if that fails.
 */
export function useLeaveQuestion(changed: boolean, sending = false) {
  const navigation = useNavigation();
  const [leaving, setLeaving] = useState<NavigationAction | null>(null);
  // The form was sent successfully while the question was open.
  if (leaving && !changed) setLeaving(null);
  usePreventRemove(changed, ({ data: { action } }) => {
    if (endsSession(action)) navigation.dispatch(action);
    else setLeaving(action);
  });
  return (
    <LeaveQuestion
      sending={sending}
      open={leaving !== null}
      onClose={() => setLeaving(null)}
      onConfirm={() => leaving && navigation.dispatch(leaving)}
    />
  );
}

type QuestionProps = {
  sending?: boolean;
  open: boolean;
  onClose: () => void;
  onConfirm: () => void;
};

/** The same question for a form in a sheet, which closes without its screen. */
export function LeaveQuestion({ sending, ...props }: QuestionProps) {
  const { open, onClose } = props;
  const inFront = useIsScreenFocused();
  const close = useEffectEvent(onClose);
  // A push message that is tapped closes the sheet, which asks, and opens its page all the same. The
  // form is kept, and there is nothing to ask on the way back.
  useEffect(() => {
    if (open && !inFront) close();
  }, [open, inFront]);
  return (
    <AlertModal
      {...props}
      title={
        sending
          ? 'Do you want to leave? This is still on its way: if it doesn’t arrive, what you have filled in will be lost.'
          : 'Do you want to leave? What you have filled in will be lost.'
      }
      confirmTitle="Yes, leave"
    />
  );
}
