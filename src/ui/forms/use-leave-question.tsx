import { useNavigation, usePreventRemove, type NavigationAction } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import { useIsScreenFocused } from '@/common/use-is-screen-focused';

import { AlertModal } from '../layers/alert-modal';

/** A sign-out, by the user or a forced one, must not wait for the question. */
function endsSession({ payload }: NavigationAction) {
  const { name, routes } = (payload ?? {}) as { name?: string; routes?: { name: string }[] };
  return (routes?.[0]?.name ?? name) === 'Auth';
}

/**
 * Asks before navigation discards a half-filled form. Draw the returned element in the screen.
 * `sending`: the form is being sent, and is lost only if that fails.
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

/** The same question for a form in a sheet, which can close while its screen stays. */
export function LeaveQuestion({ sending, ...props }: QuestionProps) {
  const { open, onClose } = props;
  const inFront = useIsScreenFocused();
  const close = useEffectEvent(onClose);
  // Tapping a push message closes the sheet, which asks this question, and opens the message's page
  // anyway. The form is kept, so there is nothing to ask when the user comes back.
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
