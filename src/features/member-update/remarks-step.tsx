import { StyleSheet } from 'react-native';

import { isRemark, plainSigns } from '@/common/input';
import { showNotice } from '@/common/notice';
import { WorkersField } from '@/shared-views/people/workers-field';
import type { StepProps } from '@/ui/forms/step-form';
import { TextInput } from '@/ui/forms/text-input';
import { PrimaryText } from '@/ui/text';

import type { UpdateForm } from './records';

/** Who took part in the correction, and the worker's comments on it. */
export function Remarks({ form }: StepProps<UpdateForm>) {
  const { state, setField } = form;
  const { comments, involvedWorkers, typedWorker } = state.data;
  const chosen = involvedWorkers ?? [];
  return (
    <>
      <PrimaryText style={styles.prompt}>
        {chosen.length
          ? 'Workers associated in this updation :'
          : 'Search and select that/those worker/workers(SPR/ADJ/Jk) who are involed in this updation :'}
      </PrimaryText>
      <WorkersField
        chosen={chosen}
        onChange={(workers) => setField('involvedWorkers', workers)}
        text={typedWorker}
        onChangeText={(text) => setField('typedWorker', text)}
        error={state.errors.typedWorker}
        placeholder={chosen.length ? 'Type to Add more worker' : 'Type any SPR/ADJ/JK name'}
        searchPlaceholder="Search any worker name"
        onDuplicate={({ fullName, ritwikCode }) => {
          showNotice('Already Selected', `${fullName || ritwikCode} is already selected`);
          return false;
        }}
      />
      <TextInput
        label="Comments*"
        placeholder="Enter comments"
        autoCapitalize="characters"
        multiline
        value={comments ?? ''}
        clean={plainSigns}
        accepts={isRemark}
        onChangeText={(text) => setField('comments', text)}
        error={state.errors.comments}
      />
    </>
  );
}

const styles = StyleSheet.create({ prompt: { fontStyle: 'italic', lineHeight: 22 } });
