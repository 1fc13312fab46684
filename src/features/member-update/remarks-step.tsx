import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { isRemark } from '@/common/input';
import { showNotice } from '@/common/notice';
import { useThemeColors } from '@/common/theme';
import { workers, type WorkerListItem } from '@/shared-views/people';
import { PeoplePicker } from '@/shared-views/people-picker';
import type { StepProps } from '@/ui/forms/step-form';
import { TextInput } from '@/ui/forms/text-input';
import { Icon } from '@/ui/icons/icon';
import { PrimaryText } from '@/ui/text';

import type { UpdateForm } from './records';

/** Who took part in the correction, and what is to be said about it. */
export function Remarks({ form }: StepProps<UpdateForm>) {
  const { state, setField } = form;
  const { comments, involvedWorkers } = state.data;
  const chosen = involvedWorkers ?? [];
  const [search, setSearch] = useState('');

  function add(worker: WorkerListItem) {
    const { ritwikCode: code, fullName } = worker;
    if (!code) return false;
    if (chosen.some(({ ritwikCode }) => ritwikCode === code)) {
      showNotice('Already Selected', `${fullName || code} is already selected`);
      return false;
    }
    setSearch('');
    setField('involvedWorkers', [...chosen, worker]);
  }

  const remove = (code: string) =>
    setField(
      'involvedWorkers',
      chosen.filter(({ ritwikCode }) => ritwikCode !== code),
    );

  return (
    <>
      <PrimaryText style={styles.prompt}>
        {chosen.length
          ? 'Workers associated in this updation :'
          : 'Search and select that/those worker/workers(SPR/ADJ/Jk) who are involed in this updation :'}
      </PrimaryText>
      {chosen.map((worker) => (
        <ChosenWorker key={worker.ritwikCode} worker={worker} onRemove={remove} />
      ))}
      <PeoplePicker
        people={workers}
        placeholder={chosen.length ? 'Type to Add more worker' : 'Type any SPR/ADJ/JK name'}
        searchPlaceholder="Search any worker name"
        text={search}
        onChangeText={setSearch}
        onPick={add}
      />
      <TextInput
        label="Comments*"
        placeholder="Enter comments"
        autoCapitalize="characters"
        multiline
        value={comments ?? ''}
        onChangeText={(text) => {
          if (isRemark(text)) setField('comments', text);
        }}
        error={state.errors.comments}
      />
    </>
  );
}

type ChosenProps = { worker: WorkerListItem; onRemove: (code: string) => void };

function ChosenWorker({ worker, onRemove }: ChosenProps) {
  const { borderColor, primaryText } = useThemeColors();
  const { fullName, workerType, ritwikCode } = worker;
  return (
    <View style={[styles.worker, { borderColor }]}>
      <PrimaryText style={styles.name}>{`${fullName}(${workerType ?? ''}),`}</PrimaryText>
      <Pressable
        role="button"
        aria-label={`Remove ${fullName}`}
        onPress={() => onRemove(ritwikCode)}
        style={styles.remove}
      >
        <Icon name="closecircleo" type="AntDesign" size={20} color={primaryText} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  prompt: { fontStyle: 'italic', lineHeight: 22 },
  worker: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: 4,
    paddingLeft: 12,
  },
  name: { flex: 1 },
  remove: { width: 48, alignItems: 'center', justifyContent: 'center', minHeight: 44 },
});
