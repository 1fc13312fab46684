import { StyleSheet, View } from 'react-native';

import { formatDate } from '@/common/dates';
import { PermissionsMapper } from '@/common/permission-names';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';
import { Use_Icons } from '@/ui/icons/menu-icons';
import { PrimaryText } from '@/ui/text';

type Props = {
  picture?: boolean;
  /** A search has ended without a member. */
  searched: boolean;
  /** The member may be on a page that isn't loaded yet. */
  hasMore?: boolean;
};

/** Stands in place of results, and says up to which day the registry's search data are complete. */
export function EmptyResults({ picture = false, searched, hasMore }: Props) {
  const { refreshDate } = useSession();
  const date = configValue(refreshDate, PermissionsMapper.MASTER_SEARCH_REFRESHED);
  const { BlankMasterSearch } = Use_Icons;
  return (
    <View style={[styles.note, picture && styles.withPicture]}>
      {picture && <BlankMasterSearch />}
      {searched && (
        <PrimaryText>{hasMore ? 'Not among the displayed results' : 'No data found'}</PrimaryText>
      )}
      <PrimaryText style={styles.text}>
        {`Data available up to ${picture ? '--' : '- -'}\n ${formatDate(date) ?? '--'}`}
      </PrimaryText>
    </View>
  );
}

const styles = StyleSheet.create({
  note: { alignItems: 'center', gap: 24, paddingTop: 24 },
  withPicture: { paddingTop: 60 },
  text: { textAlign: 'center', fontStyle: 'italic', lineHeight: 24 },
});
