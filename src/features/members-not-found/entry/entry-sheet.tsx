import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { formatDate } from '@/common/dates';
import { useForm } from '@/common/form';
import { isFilled } from '@/common/rules';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { StepForm, type Step } from '@/ui/forms/step-form';
import { LeaveQuestion } from '@/ui/forms/use-leave-question';
import { useCovered } from '@/ui/layers/overlay';
import { Sheet } from '@/ui/layers/sheet';
import { SuccessSheet } from '@/ui/layers/success';
import { PrimaryText } from '@/ui/text';

import { sendFiling } from '../queries';
import { isSameMember, toForm, type KXNFForm, type KXNFRecord } from '../records';
import { AddressScreen } from './address-step';
import { PersonalInfo } from './personal-step';
import { addressesRules, filingGroups, personalRules, summaryRules } from './rules';
import { SummaryInfo } from './summary-step';
import { useLatestInitiationDate } from './use-latest-initiation-date';
import { useNameCheck } from './use-name-check';

const personal: Step<KXNFForm> = {
  title: 'Dikshyarthi’s details:',
  Fields: PersonalInfo,
  rules: personalRules,
};
const others: Step<KXNFForm>[] = [
  { title: 'Address Information', Fields: AddressScreen, rules: addressesRules },
  { title: 'Date and summary:', Fields: SummaryInfo, rules: summaryRules },
];

const nobody: KXNFForm = {};

type Props = {
  /** The filing to amend, fixed while mounted. Without one, the sheet files member after member. */
  filing?: KXNFRecord;
  /**
   * The same filing as the list has it now. Undefined while the list is loading: a stale one would
   * undo what was just sent.
   */
  listed?: KXNFRecord;
  /** The list is being loaded again. */
  renewing?: boolean;
  open: boolean;
  /** `isSending`: the write is in flight, and the form stays as it is until it has succeeded. */
  onClose: (isSending: boolean) => void;
  /** Runs each time the service has taken a filing. */
  onFiled: () => void;
  /** Runs after a failed write, or one without a response. The listed filing may be stale then. */
  onFailed: () => void;
};

/**
 * Files a member of whom there is no record, or amends a filing. The draft of a new filing
 * survives closing.
 */
export function KXNFBottomModal(props: Props) {
  const { filing, listed, renewing, open, onClose, onFiled, onFailed } = props;
  const form = useForm(filing ? toForm(filing) : nobody);
  const { changed, state, setInitialData, resetToInitial, followRecord } = form;
  const [step, setStep] = useState(0);
  /** What was first sent for this member. Later tries correct it. */
  const [first, setFirst] = useState<KXNFForm>();
  const [leaving, setLeaving] = useState(false);
  const [success, setSuccess] = useState({ open: false, message: '' });
  const { check, question } = useNameCheck(form, () => setStep(1));
  const startDate = formatDate(useLatestInitiationDate());
  const holdsSomething = filing ? changed : Object.values(state.data).some(isFilled);
  useKeepMounted(holdsSomething);
  const covered = useCovered();

  useEffect(() => {
    if (listed) followRecord(toForm(listed), filingGroups);
  }, [listed, followRecord]);

  const { run: send, busy } = useAction(sendFiling, {
    onSuccess: (message, { form: filed }) => {
      setInitialData(filing ? filed : nobody);
      setStep(0);
      setFirst(undefined);
      // The user may be typing in another sheet by now.
      if (covered && !open) showSuccess(message);
      else setSuccess({ open: true, message });
      onFiled();
    },
    onSuccessAfterUnmount: (message) => {
      showSuccess(message);
      onFiled();
    },
    onFailure: onFailed,
  });

  function submit(form: KXNFForm) {
    const start = first && isSameMember(first, form) ? first : form;
    setFirst(start);
    void send({ form, id: filing?.id, first: start });
  }

  function giveUp() {
    setLeaving(false);
    resetToInitial();
    setFirst(undefined);
    setStep(0);
    onClose(false);
  }

  const putAside = () => onClose(busy);

  function leave() {
    if (busy) putAside();
    else if (holdsSomething) setLeaving(true);
    else giveUp();
  }

  const closeSuccess = () => setSuccess({ ...success, open: false });
  function finish() {
    closeSuccess();
    onClose(false);
  }

  return (
    <>
      <Sheet
        open={open}
        onClose={filing ? leave : putAside}
        onCross={leave}
        title={filing ? 'Edit to KXNF' : 'Add to KXNF'}
        height="95%"
        drag={false}
        header={
          step === 0 &&
          startDate && (
            <PrimaryText style={styles.hint}>
              {`(Please add devot. whose initiation date is on or before -${startDate})`}
            </PrimaryText>
          )
        }
      >
        <StepForm
          form={form}
          steps={[{ ...personal, check }, ...others]}
          step={step}
          onStep={setStep}
          onSubmit={submit}
          onLeave={leave}
          busy={busy}
          // After a failed try the user may send again at once, without waiting for the list.
          renewing={renewing && !first}
        />
      </Sheet>
      {question}
      <LeaveQuestion open={leaving} onClose={() => setLeaving(false)} onConfirm={giveUp} />
      <SuccessSheet
        open={success.open}
        title={success.message}
        subtitle="You can now track reach-list under ‘Work History’"
        button={{ title: 'Track now', onPress: finish }}
        // After a new filing the sheet stays open with an empty form for the next member.
        onClose={filing ? finish : closeSuccess}
      />
    </>
  );
}

const styles = StyleSheet.create({
  hint: { fontSize: 14, fontStyle: 'italic', textAlign: 'center' },
});
