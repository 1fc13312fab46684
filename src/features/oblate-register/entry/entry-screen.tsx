import { useState, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import type { Rule } from '@/common/rules';
import { useThemeColors } from '@/common/theme';
import { TOAST_MS } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { CameraPermissionPrompt } from '@/shared-views/documents/camera-permission-prompt';
import { OnePageForm } from '@/ui/forms/one-page-form';
import { useLeaveQuestion } from '@/ui/forms/use-leave-question';
import { CustomHeader, type HeaderIcon } from '@/ui/headers';
import { AlertModal } from '@/ui/layers/alert-modal';
import { SuccessSheet } from '@/ui/layers/success';
import { PrimaryView } from '@/ui/screen';
import { StartUpData } from '@/ui/start-up-data';
import { PrimaryText } from '@/ui/text';

import type { EntryRecord, Registered } from './records';
import type { Entry } from './use-entry';

type Props<Data extends EntryRecord> = {
  entry: Entry<Data>;
  title: string;
  icons?: HeaderIcon[];
  onBack: () => void;
  rules: readonly Rule<Data>[];
  /** False while a required signature or page is missing. */
  ready: boolean;
  submitTitle?: string;
  /** The names of the two buttons for screen readers, where they differ from the titles. */
  submitLabel?: string;
  clearLabel?: string;
  /** The text of the toast when the form has errors. */
  refusal?: string;
  send: (data: Data) => Promise<Registered>;
  onSent?: () => void;
  /** Another request of the form is in flight. */
  busy?: boolean;
  /** Replaces the usual action of "Clear", which empties the form. */
  onClear?: () => void;
  /** Where to find what was sent. */
  whereabouts: string;
  children: ReactNode;
};

/** A form for several entries in a row: it is reset after each successful write. */
export function EntryScreen<Data extends EntryRecord>(props: Props<Data>) {
  const { entry, title, icons, onBack, refusal, send, onSent, busy, ...form } = props;
  const { onClear, clearLabel, whereabouts, children, ...submit } = form;
  const [registered, setRegistered] = useState<Registered & { open: boolean }>({
    open: false,
    message: '',
  });
  useKeepMounted(entry.filled);

  const sending = useAction(send, {
    onSuccess: (answer) => {
      setRegistered({ open: true, ...answer });
      entry.startAfresh();
      onSent?.();
    },
    onSuccessAfterUnmount: ({ message, serial }) => {
      const text = message || 'The entry is registered';
      showSuccess(serial ? `${text}. Note the serial: ${serial}` : text, '', {
        toastMs: TOAST_MS.long,
      });
    },
  });
  const isSending = busy || sending.busy;
  const question = useLeaveQuestion(entry.filled, isSending);

  function closeSuccess() {
    setRegistered({ ...registered, open: false });
    // The position is stale for the next entry, which may be made elsewhere.
    entry.readPosition();
  }

  return (
    <PrimaryView>
      <CustomHeader title={title} icons={icons} onBack={onBack} />
      <StartUpData needs={['settings']}>
        <OnePageForm
          key={entry.turn}
          form={entry.form}
          {...submit}
          refusal={() => refusal}
          busy={isSending}
          onSubmit={sending.run}
          other={{ title: 'Clear', label: clearLabel, onPress: onClear ?? entry.clear }}
        >
          {children}
        </OnePageForm>
      </StartUpData>
      <SuccessSheet
        open={registered.open}
        onClose={closeSuccess}
        title={registered.message}
        subtitle={whereabouts}
        button={{ title: 'Done', onPress: closeSuccess }}
      >
        {registered.serial ? <Serial serial={registered.serial} /> : null}
      </SuccessSheet>
      <AlertModal
        open={entry.clearing}
        onClose={entry.stopClearing}
        title="Do you want to clear the form? What you have filled in will be lost."
        confirmTitle="Yes, clear"
        onConfirm={entry.startAfresh}
      />
      <CameraPermissionPrompt />
      {question}
    </PrimaryView>
  );
}

function Serial({ serial }: { serial: string }) {
  const { buttonBackground } = useThemeColors();
  return (
    <PrimaryText style={styles.serial}>
      Note the serial:{' '}
      <PrimaryText style={[styles.serial, { color: buttonBackground }]}>{serial}</PrimaryText>
    </PrimaryText>
  );
}

const styles = StyleSheet.create({ serial: { fontSize: 20, textAlign: 'center' } });
