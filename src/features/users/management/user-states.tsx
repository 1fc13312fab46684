import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { PermissionsMapper } from '@/common/permission-names';
import { useThemeColors } from '@/common/theme';
import { useSession } from '@/session/context';
import { dispatchAction, USER_CHANGED } from '@/session/event-bus';
import { useAppEvent } from '@/session/use-app-event';
import { Switch } from '@/ui/forms/switch';
import { Loader } from '@/ui/loader';
import { Retry } from '@/ui/retry';
import { PrimaryText } from '@/ui/text';

import { setActive, setBlocked, useUserLook } from './queries';
import { flagIs, fullName, type ManagedUser } from './records';

/** Whether a user is active and may sign in. */
export function UserStates(props: { user: ManagedUser }) {
  const [user, setUser] = useState(props.user);
  useAppEvent(USER_CHANGED, ({ id, ...changes }) => {
    if (id === user.id) setUser((now) => ({ ...now, ...changes }));
  });
  const look = useUserLook(user, ({ id, verified, blocked }) =>
    dispatchAction({ type: USER_CHANGED, payload: { id, verified, blocked } }),
  );
  const { primaryText } = useThemeColors();
  const { getGlobalPermissionFromPage } = useSession();
  const rights = getGlobalPermissionFromPage('Manage User', 0);
  // Nobody knows whether the failed write went through, so the switches are hidden.
  if (look.error) {
    if (look.isFetching) return <Loader color={primaryText} />;
    return <Retry failure={failureText(look.error)} onPress={look.refetch} />;
  }
  return (
    <>
      <StateSwitch
        user={user}
        label="Status"
        texts={{ on: 'Active', off: 'Inactive' }}
        on={flagIs(user.verified, 1)}
        write={(on) => setActive(user.id, on)}
        onFailure={look.refetch}
        changes={(on) => ({ verified: Number(on) })}
        disabled={look.isFetching}
      />
      <StateSwitch
        user={user}
        label="Privilege"
        texts={{ on: 'Unblock', off: 'Blocked' }}
        on={flagIs(user.blocked, 0)}
        write={(on) => setBlocked(user.id, !on)}
        onFailure={look.refetch}
        changes={(on) => ({ blocked: Number(!on) })}
        disabled={look.isFetching || !rights.includes(PermissionsMapper.CAN_MANAGE_SUPER_USER)}
      />
    </>
  );
}

type SwitchProps = {
  user: ManagedUser;
  label: string;
  /** What both positions mean. */
  texts: { on: string; off: string };
  on: boolean;
  write: (on: boolean) => Promise<string>;
  /** Runs after a failed write, which may have gone through all the same. */
  onFailure: () => void;
  /** The fields of the user's record that a position sets. */
  changes: (on: boolean) => { verified?: number; blocked?: number };
  disabled?: boolean;
};

/** Not optimistic: the switch moves only after the write has succeeded. */
function StateSwitch(props: SwitchProps) {
  const { user, label, texts, on, write, onFailure, changes, disabled } = props;
  const { borderColor, primaryText, modalButton } = useThemeColors();
  /**
   * An event, because the list behind this screen shows the state too, and this screen may be
   * unmounted by now.
   */
  function tell(message: string, position: boolean, about?: string) {
    showSuccess(message, `${label} changed`, { about });
    dispatchAction({ type: USER_CHANGED, payload: { id: user.id, ...changes(position) } });
  }
  const about = () => fullName(user);
  const { run, busy } = useAction(write, {
    onSuccess: tell,
    onSuccessAfterUnmount: (message, position) => tell(message, position, about()),
    onFailure,
    about,
  });
  return (
    <View style={[styles.box, { borderColor }]}>
      <PrimaryText style={styles.label}>{label}</PrimaryText>
      {busy ? (
        <Loader color={primaryText} />
      ) : (
        <View style={[styles.chip, { borderColor }]}>
          <PrimaryText style={{ color: on ? primaryText : modalButton }}>
            {on ? texts.on : texts.off}
          </PrimaryText>
        </View>
      )}
      <Switch label={label} value={on} onChange={run} disabled={disabled} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    borderWidth: 1,
    borderRadius: 8,
    padding: 12,
  },
  label: { flexGrow: 1 },
  chip: { borderWidth: 1, borderRadius: 8, paddingHorizontal: 10, paddingVertical: 4 },
});
