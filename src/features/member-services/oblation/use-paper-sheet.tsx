import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { keepUnsent } from '@/api/unsent';
import { useAction } from '@/api/use-action';
import { useForm, type Form } from '@/common/form';
import { ungrouped } from '@/common/input';
import { showError } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { CameraPermissionPrompt } from '@/shared-views/documents/camera-permission-prompt';
import { DocumentField } from '@/shared-views/documents/document-field';
import { PAN, useUniversalIdValidation } from '@/shared-views/documents/identity-numbers';
import { OnePageForm } from '@/ui/forms/one-page-form';
import { SegmentedTextToggle } from '@/ui/forms/segmented-toggle';
import { TextInput } from '@/ui/forms/text-input';
import { Sheet } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PrimaryText } from '@/ui/text';

import { filePapers, type Filing } from './queries';
import { ANSWERS, canSubmit, type MemberPhlRecord, type TaxPapers } from './records';

const PAPERS = 'tax papers';

type Filed = Awaited<ReturnType<typeof filePapers>>;

function tell({ message, notSent }: Filed) {
  if (notSent.length) showError(`Filed already, so not sent: ${notSent.join(', ')}`);
  else showSuccess(message, 'The documents have been submitted');
}

/**
 * The sheet for the papers that a member owes. Closing keeps the draft until another member's sheet
 * opens; a draft that was sent is kept until it is filed. `onRead` gets members as they are now.
 */
export function usePaperSheet(
  familyCode: string,
  onRead: (members: MemberPhlRecord[]) => void,
  onFailed: () => void,
) {
  const { subject: member, open: isOpen, show, close } = useModalState<MemberPhlRecord>();
  const form = useForm<TaxPapers>({});
  /** Whose draft the form holds. */
  const [owner, setOwner] = useState<string>();
  useKeepMounted(owner !== undefined && Object.values(form.state.data).some(Boolean));

  const filing = useAction((papers: Filing) => filePapers(papers, onRead), {
    name: PAPERS,
    keyOf: ({ member: { memberCode } }) => memberCode,
    onSuccess: (filed, { member: { memberCode } }) => {
      onRead([filed.member]);
      tell(filed);
      // A race: the sheet may be open for another member by now.
      if (memberCode !== owner) return;
      setOwner(undefined);
      close();
    },
    onSuccessAfterUnmount: tell,
    onFailure: onFailed,
  });

  function open(chosen: MemberPhlRecord) {
    const { memberCode } = chosen;
    if (memberCode !== owner) {
      const failed = owner && !filing.isBusy(owner) && filing.unsent(owner);
      // Keep the failed filing, with the papers added since.
      if (failed) keepUnsent(PAPERS, owner, [{ ...failed[0], papers: form.state.data }]);
      form.setInitialData(filing.unsent(memberCode)?.[0].papers ?? {});
      setOwner(memberCode);
    }
    show(chosen);
  }

  const sheet = member && (
    <Sheet
      open={isOpen}
      onClose={close}
      title={`Upload documents for : \n${member.fullName ?? ''}`}
      height="90%"
      drag={false}
    >
      <PaperForm
        form={form}
        member={member}
        busy={filing.isBusy(member.memberCode)}
        onSubmit={(papers) => filing.run({ familyCode, member, papers })}
      />
    </Sheet>
  );
  return { open, isBusy: filing.isBusy, sheet };
}

type FormProps = {
  form: Form<TaxPapers>;
  member: MemberPhlRecord;
  busy: boolean;
  onSubmit: (papers: TaxPapers) => void;
};

function PaperForm({ form, member, busy, onSubmit }: FormProps) {
  const { answer80G, declarationGiven, itrGiven } = form.state.data;
  return (
    <OnePageForm
      form={form}
      busy={busy}
      ready={canSubmit(member, form.state.data)}
      onSubmit={onSubmit}
    >
      {member.want80g && (
        <View style={styles.question}>
          <PrimaryText>Is 80G required?</PrimaryText>
          <SegmentedTextToggle
            labels={ANSWERS}
            value={answer80G ?? ANSWERS[0]}
            onToggle={(answer) => form.setField('answer80G', answer)}
          />
          {!answer80G && (
            <PrimaryText style={styles.hint}>Tap the right answer to go on</PrimaryText>
          )}
        </View>
      )}
      {member.panReq && <PanField form={form} />}
      {(member.declrnReq || member.reqSoi) && <CameraPermissionPrompt />}
      {member.declrnReq && (
        <DocumentField
          label="Upload declaration :"
          title="Declaration"
          value={declarationGiven}
          onChange={(file) => form.setField('declarationGiven', file)}
        />
      )}
      {member.reqSoi && (
        <DocumentField
          label="Upload ITR :"
          title="ITR"
          value={itrGiven}
          onChange={(file) => form.setField('itrGiven', file)}
        />
      )}
    </OnePageForm>
  );
}

/** A PAN that looks wrong is pointed out, but may be sent: the service decides about it. */
function PanField({ form }: { form: Form<TaxPapers> }) {
  const { idError, validate, clearError } = useUniversalIdValidation();
  const { panNo = '' } = form.state.data;
  const clear = { name: 'close-circle', type: 'Ionicons', label: 'Clear PAN' } as const;
  const change = (typed: string) => {
    form.setField('panNo', typed);
    clearError();
  };
  return (
    <TextInput
      label="Enter PAN :"
      placeholder="Enter PAN number"
      value={panNo}
      clean={(typed) => ungrouped(typed).toUpperCase()}
      onChangeText={change}
      onLeave={() => validate(panNo)}
      error={idError}
      icon={panNo.length === PAN.length ? { ...clear, onPress: () => change('') } : undefined}
      maxLength={PAN.length}
      autoCapitalize="characters"
      autoCorrect={false}
      submitBehavior="submit"
    />
  );
}

const styles = StyleSheet.create({ question: { gap: 8 }, hint: { fontSize: 14 } });
