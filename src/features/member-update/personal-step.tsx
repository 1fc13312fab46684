import { letters } from '@/common/input';
import { ritwiks } from '@/shared-views/people/lists';
import { PeoplePicker } from '@/shared-views/people/people-picker';
import { SecondaryInput } from '@/ui/forms/field';
import type { StepProps } from '@/ui/forms/step-form';
import { TextInput } from '@/ui/forms/text-input';

import type { UpdateForm } from './records';

/** The registered names, and what they should be. */
export function PersonalInformationScreen({ form }: StepProps<UpdateForm>) {
  const { state, setField, setFields } = form;
  const { data, errors } = state;
  return (
    <>
      <SecondaryInput fixed label="Member's name" value={data.fullName} />
      <TextInput
        label="Suggested member's name"
        placeholder="Enter suggested Member name"
        value={data.suggestedMemberName ?? ''}
        clean={letters}
        onChangeText={(text) => setField('suggestedMemberName', text)}
      />
      <SecondaryInput fixed label="Guardian's name" value={data.guardianName} />
      <TextInput
        label="Suggested guardian's name"
        placeholder="Enter suggested guardian name"
        value={data.suggestedGuardianName ?? ''}
        clean={letters}
        onChangeText={(text) => setField('suggestedGuardianName', text)}
      />
      <SecondaryInput fixed label="Ritwik's name" value={data.ritwikName} />
      <PeoplePicker
        people={ritwiks}
        label="Suggested ritwik's name"
        placeholder="Enter Suggested Ritwick name"
        searchPlaceholder="Search ritwik name"
        text={data.suggestedRitwikName ?? ''}
        clean={letters}
        // An edit of the name makes the picked person's code stale.
        onChangeText={(text) => setFields({ suggestedRitwikName: text, suggestedRitwikCode: '' })}
        onPick={({ wfn, rc }) => setFields({ suggestedRitwikName: wfn, suggestedRitwikCode: rc })}
        error={errors.suggestedRitwikName}
      />
    </>
  );
}
