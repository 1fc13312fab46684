import { useState } from 'react';

import { useForm } from '@/common/form';
import { goBack, navigate, type ScreenProps } from '@/common/navigation';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { MemberLine } from '@/shared-views/members/member-line';
import { useFiledSheet } from '@/shared-views/use-filed-sheet';
import { StepForm, type Step } from '@/ui/forms/step-form';
import { useLeaveQuestion } from '@/ui/forms/use-leave-question';
import { CustomHeader } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { PrimaryView } from '@/ui/screen';

import { AddressScreen } from './address-step';
import { InitiationInformationScreen } from './initiation-step';
import { PersonalInformationScreen } from './personal-step';
import { useCorrection } from './queries';
import {
  addressesRules,
  formOf,
  initiationRules,
  personalRules,
  remarksRules,
  subjectOf,
  withPicked,
  type UpdateForm,
} from './records';
import { Remarks } from './remarks-step';

const steps: Step<UpdateForm>[] = [
  { title: 'Personal information', Fields: PersonalInformationScreen, rules: personalRules },
  { title: 'Initiation information', Fields: InitiationInformationScreen, rules: initiationRules },
  { title: 'Address Information', Fields: AddressScreen, rules: addressesRules },
  { title: 'Remarks', Fields: Remarks, rules: remarksRules },
];

/** A look at the history keeps the form open. With `tab`, after filing, the form is closed. */
const openWorkHistory = (tab?: string) =>
  navigate('Work History', {
    screen: 'WorkHistory',
    params: tab ? { screen: tab } : undefined,
    pop: tab !== undefined,
  });

export function Updatestepper({ route }: ScreenProps<'UpdateStepper'>) {
  const { memberData: record, isPicked } = route.params;
  const form = useForm(formOf(record));
  const { changed, setInitialData } = form;
  const [step, setStep] = useState(0);
  useKeepMounted(changed);

  const success = useFiledSheet(subjectOf(record));
  const { run: file, busy } = useCorrection((message, filed) => {
    setInitialData(filed);
    setStep(0);
    success.tell(message, () => openWorkHistory('Member Updates'));
  });
  const leaveQuestion = useLeaveQuestion(changed, busy);

  return (
    <PrimaryView>
      <CustomHeader
        title="Update"
        onBack={() => goBack()}
        icons={[
          { label: 'Work history', path: AppImages.HistoryPath, onPress: () => openWorkHistory() },
        ]}
      >
        <MemberLine serial={record.memberKey} name={record.fullName} />
      </CustomHeader>
      <StepForm
        form={form}
        steps={steps}
        step={step}
        onStep={setStep}
        onSubmit={(data) => file({ record, isPicked, form: withPicked(data, form.state.data) })}
        onLeave={() => goBack()}
        busy={busy}
        refusal="Please fill the required fields"
        skipsSteps
      />
      {success.sheet}
      {leaveQuestion}
    </PrimaryView>
  );
}
