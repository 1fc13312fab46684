import { View, StyleSheet } from 'react-native';

import { useApplied } from '@/api/use-applied';
import { useLocalFilter } from '@/ui/use-local-filter';

import { EmptyResults } from './empty-results';
import { FoundMembers } from './found-members';
import { NameForm } from './name-form';
import { useNameSearch } from './queries';
import { filterKeys, type NameQuery } from './records';

/** Room for the filter's box above the first of the found members. */
const FILTER_HEIGHT = 80;

/** Finds members by their own and their guardians' names. */
export function NameSearch({ onChoose }: { onChoose?: (serial: string) => void }) {
  const { applied, apply, clear } = useApplied<NameQuery>();
  const list = useNameSearch(applied);
  const { box, shown } = useLocalFilter(list.rows, filterKeys);
  return (
    <FoundMembers
      scrollToRowsOffset={FILTER_HEIGHT}
      list={list}
      shown={shown}
      header={
        <View style={styles.header}>
          <NameForm onSearch={apply} onClear={clear} busy={list.loading} />
          {list.rows.length > 0 && box}
        </View>
      }
      empty={<EmptyResults searched={list.answered} />}
      failure={{ simple: true }}
      onChoose={onChoose}
    />
  );
}

const styles = StyleSheet.create({ header: { gap: 24, paddingBottom: 8 } });
