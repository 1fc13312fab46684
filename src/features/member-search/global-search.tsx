import { StyleSheet, View } from 'react-native';

import type { PagedRows } from '@/api/use-paged-list';
import { useLocalFilter } from '@/shared-views/local-filter';
import { useMemberDetails } from '@/shared-views/members/member-details-sheet';
import { PagedList } from '@/ui/paged-list';

import { DataRender } from './member-card';
import { NothingYet } from './nothing-yet';
import { filterKeys, type MemberSearchHit } from './records';

/** Found members page by page, to be narrowed on the phone and opened one by one. */
export function Globalsearch({ list }: { list: PagedRows<MemberSearchHit> }) {
  const filter = useLocalFilter(list.rows, filterKeys);
  const details = useMemberDetails({ showUpdatedBy: true });
  return (
    <>
      {filter.box && <View style={styles.filter}>{filter.box}</View>}
      <PagedList
        list={list}
        shown={filter.shown}
        refreshable={false}
        keyOf={(hit, index) => `${index} ${hit.mk}`}
        empty={<NothingYet picture />}
        renderItem={({ item }) => (
          <DataRender
            hit={item}
            loading={item.mk !== undefined && item.mk === details.loadingSerial}
            onMore={({ mk = '', st }) => details.show({ serial: mk, state: st })}
          />
        )}
      />
      {details.sheet}
    </>
  );
}

const styles = StyleSheet.create({ filter: { paddingHorizontal: 20, paddingTop: 12 } });
