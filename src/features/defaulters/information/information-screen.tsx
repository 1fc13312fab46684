import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { useResume } from '@/api/unsent';
import { useAction } from '@/api/use-action';
import { useApplied } from '@/api/use-applied';
import { useForm } from '@/common/form';
import type { ScreenProps } from '@/common/navigation';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { useIsMe } from '@/session/use-is-me';
import { CardRows } from '@/shared-views/cards/card-rows';
import { ButtonOpacity } from '@/ui/buttons';
import { Expandable } from '@/ui/expandable';
import { useLeaveQuestion } from '@/ui/forms/use-leave-question';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { Sheet } from '@/ui/layers/sheet';
import { SuccessSheet } from '@/ui/layers/success';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';

import { addressFields, InformationForm } from './information-form';
import { saveInformation, useVersions } from './queries';
import {
  infoGroups,
  infoIn,
  nothingYet,
  type DefaulterInfo,
  type DefaulterInfoVersion,
} from './records';

/** An address that was edited on two phones is kept or replaced as a whole, never mixed. */
const together = [...infoGroups, Object.values(addressFields)];

const INFORMATION = 'information about a defaulter';

type Sent = { info: DefaulterInfo; version: DefaulterInfoVersion | undefined };

const doneText = (version: DefaulterInfoVersion | undefined) =>
  `The Info has ${version ? 'Edited' : 'submmited'} successfully!`;

/** What each worker has learnt about a defaulter. A worker adds one version, and edits his own. */
export function UpdateDetailSheet({ route }: ScreenProps<'defaulterUpdate'>) {
  const serial = route.params.member.mem_key ?? '';
  const isMe = useIsMe();
  const { applied } = useApplied(serial);
  const list = useVersions(applied);
  const isMine = ({ createdBy }: DefaulterInfoVersion) => isMe(createdBy);

  const form = useForm<DefaulterInfo>(nothingYet);
  const [chosenId, setChosenId] = useState<DefaulterInfoVersion['id']>();
  const own = list.rows.filter(isMine).at(-1);
  /** The version being edited. Without a choice it is the user's own, which may load late. */
  const version = chosenId === undefined ? own : list.rows.find(({ id }) => id === chosenId);
  const [done, setDone] = useState('');
  const [step, setStep] = useState<'none' | 'form' | 'saved' | 'success'>('none');
  const [openId, setOpenId] = useState<DefaulterInfoVersion['id']>();

  const {
    run: save,
    isBusy,
    unsent,
  } = useAction(saveInformation, {
    name: INFORMATION,
    keyOf: () => serial,
    onSuccess: (_text, { version: sent }) => {
      setDone(doneText(sent));
      setStep(step === 'form' ? 'saved' : 'success');
      list.renew();
    },
    onSuccessAfterUnmount: (_text, sent) => showSuccess(doneText(sent.version)),
  });
  const busy = isBusy(serial);
  useResume(INFORMATION, serial, (sent: Sent) => {
    form.restore(sent.info);
    setChosenId(sent.version?.id);
  });
  useKeepMounted(form.changed);
  const leaveQuestion = useLeaveQuestion(form.changed, busy);

  const { followRecord } = form;
  useEffect(() => {
    if (version) followRecord(infoIn(version), together);
  }, [version, followRecord]);

  // Once what was sent has arrived, even from a screen that was left, the form takes it as its
  // record: the next edit may start before the list has loaded again.
  const sending = unsent(serial)?.[0].info;
  const lastSent = useRef(sending);
  useEffect(() => {
    if (!sending && lastSent.current) followRecord(lastSent.current);
    lastSent.current = sending;
  }, [sending, followRecord]);

  function open(chosen?: DefaulterInfoVersion) {
    // A form in flight stays as it was sent.
    if (!busy) {
      const isOther = chosenId !== undefined && chosenId !== chosen?.id;
      if (isOther) form.setInitialData(chosen ? infoIn(chosen) : nothingYet);
      setChosenId(chosen?.id);
    }
    setStep('form');
  }

  function edit(chosen: DefaulterInfoVersion) {
    open(chosen);
    // The listed version may be stale.
    list.renew();
  }

  // Not while loading: the user's own version may be among those in flight.
  const mayAdd = list.answered && !own;

  return (
    <PrimaryView>
      <HeaderComponent
        title="Default's updated INFO."
        icons={mayAdd ? [{ label: 'Add Info', source: AppImages.add, onPress: () => open() }] : []}
      />
      <PagedList
        list={list}
        rowHeight={60}
        keyOf={({ id }) => String(id)}
        renderItem={({ item, index }) => (
          <Version
            version={item}
            title={`User add info version ${index + 1}`}
            open={item.id === openId}
            onToggle={() => setOpenId(item.id === openId ? undefined : item.id)}
            onEdit={isMine(item) ? () => edit(item) : undefined}
          />
        )}
      />
      <Sheet
        open={step === 'form'}
        onClose={() => setStep('none')}
        onClosed={() => {
          if (step === 'saved') setStep('success');
        }}
        title={version ? 'Edit Info' : 'Add Info'}
        height="92%"
        drag={false}
      >
        <InformationForm
          form={form}
          version={version}
          onSubmit={(info) => save({ serial, info, start: form.state.initial, version, isMine })}
          busy={busy}
          renewing={version !== undefined && list.renewing}
        />
      </Sheet>
      <SuccessSheet
        open={step === 'success'}
        onClose={() => setStep('none')}
        title={done}
        subtitle="You can now track updated-info under reached-tab"
      />
      {leaveQuestion}
    </PrimaryView>
  );
}

type VersionProps = {
  version: DefaulterInfoVersion;
  title: string;
  open: boolean;
  onToggle: () => void;
  /** Only for the user's own version. */
  onEdit?: () => void;
};

function Version({ version, title, open, onToggle, onEdit }: VersionProps) {
  const { status } = version;
  return (
    <View style={styles.version}>
      <Expandable
        title={title}
        open={open}
        onToggle={onToggle}
        action={onEdit && <ButtonOpacity label="Edit" onPress={onEdit} style={styles.edit} />}
      >
        <View style={styles.rows}>
          <CardRows
            empty="---"
            rows={[
              { label: 'SL. NO', value: version.memkey, copy: true },
              { label: 'State', value: version.state },
              { label: 'District', value: version.district },
              { label: 'Pincode', value: version.pincode },
              { label: 'Address', value: version.address },
              { label: 'Landmark', value: version.landmark },
              { label: 'Status', value: status, when: Boolean(status) },
            ]}
          />
        </View>
      </Expandable>
    </View>
  );
}

const styles = StyleSheet.create({
  version: { marginBottom: 16 },
  edit: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 12 },
  rows: { padding: 12, gap: 12 },
});
