import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { useForm } from '@/common/form';
import { goBack, navigate, type ScreenProps } from '@/common/navigation';
import { toastRef } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { MemberLine } from '@/shared-views/members/member-line';
import { useFiledSheet } from '@/shared-views/use-filed-sheet';
import { StepForm, type Step } from '@/ui/forms/step-form';
import { useLeaveQuestion } from '@/ui/forms/use-leave-question';
import { CustomHeader } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { PrimaryView } from '@/ui/screen';

import { familyHistory, sendMergeRequest, serialHistory } from '../queries';
import { Comments } from './comments-step';
import { AddFCNo } from './family-codes-step';
import { PrimaryDialog } from './primary-dialog';
import { subjectOf, type MergeForm } from './records';
import { buildMergeRequest, candidatesOf } from './request';
import { AddSLNo } from './serials-step';

const familyStep = { title: 'Does dikshyarthi have multiple family codes?', Fields: AddFCNo };
const serialStep = { title: 'Does dikshyarthi have multiple serial numbers?', Fields: AddSLNo };

const NOTHING_ADDED =
  'Please add at least one SL (Serial Number) or FC (Family Code) to the merge request.';

const FILED = 'The merge request is filed';

const openWorkHistory = (tab?: string) =>
  navigate('Work History', { screen: 'WorkHistory', params: tab ? { screen: tab } : undefined });

/** A form in steps to merge a member's other serial numbers and family codes into his own. */
export function MergeDataStepper({ route: { params } }: ScreenProps<'mergeStepper'>) {
  const startsWithFC = params.mergeType === 'FC';
  const form = useForm<MergeForm>({ subject: subjectOf(params), serials: [], people: [] });
  const { subject, serials, people } = form.state.data;
  const serialMerges = useQuery(serialHistory(subject));
  const familyMerges = useQuery(familyHistory(subject));
  const [step, setStep] = useState(0);
  const [choosing, setChoosing] = useState(false);
  useKeepMounted(form.changed);

  const filed = useFiledSheet();
  const { run: send, busy } = useAction(sendMergeRequest, {
    onSuccess: (message) => {
      // Reset the form and refetch the histories: the request is part of them now, and must not be
      // sent twice.
      form.resetToInitial();
      setStep(0);
      serialMerges.refetch();
      familyMerges.refetch();
      filed.tell(message || FILED, () => openWorkHistory());
    },
    onSuccessAfterUnmount: (message) => showSuccess(message || FILED),
  });
  const leaveQuestion = useLeaveQuestion(form.changed, busy);

  function checkParts() {
    if (!serials.length && !people.length) {
      toastRef.current?.show({ type: 'error', text: NOTHING_ADDED, duration: 3000 });
      return false;
    }
    // The request needs both histories. The second step's history loads the first step's, too.
    const { data, refetch } = startsWithFC ? serialMerges : familyMerges;
    if (!data) {
      refetch();
      return false;
    }
    // With family codes, only the dialog leads to the next step.
    setChoosing(people.length > 0);
    return people.length === 0;
  }

  function submit(data: MergeForm) {
    const request =
      serialMerges.data &&
      familyMerges.data &&
      buildMergeRequest(data, serialMerges.data, familyMerges.data);
    if (request) send({ request, form: data });
    // A race: another family code was added after the choice of the primary one.
    else setStep(1);
  }

  const begun = (startsWithFC ? people : serials).length > 0;
  const steps: Step<MergeForm>[] = [
    {
      ...(startsWithFC ? familyStep : serialStep),
      back: 'Go back',
      next: begun ? 'Continue' : 'Skip this step',
    },
    {
      ...(startsWithFC ? serialStep : familyStep),
      skip: 'Skip this step',
      next: 'Continue',
      check: checkParts,
    },
    {
      title: 'Merge summary',
      Fields: Comments,
      back: 'Go back',
      next: 'Submit merge request',
    },
  ];

  return (
    <PrimaryView>
      <CustomHeader
        title="Merging"
        onBack={() => goBack()}
        icons={[
          {
            label: 'Work history',
            path: AppImages.HistoryPath,
            // No tab shows requests to merge serial numbers.
            onPress: () => openWorkHistory(startsWithFC ? 'Merged FCs' : undefined),
          },
        ]}
      >
        <MemberLine serial={subject.record?.memberKey ?? subject.serial} name={subject.fullName} />
      </CustomHeader>
      <StepForm
        form={form}
        steps={steps}
        step={step}
        onStep={setStep}
        onSubmit={submit}
        onLeave={() => goBack()}
        busy={busy}
      />
      <PrimaryDialog
        open={choosing}
        onClose={() => setChoosing(false)}
        candidates={familyMerges.data ? candidatesOf({ people }, familyMerges.data) : []}
        onChoose={(primary) => {
          form.setField('primary', primary);
          setStep(2);
        }}
      />
      {filed.sheet}
      {leaveQuestion}
    </PrimaryView>
  );
}
