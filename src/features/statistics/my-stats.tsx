import { ScrollView, StyleSheet } from 'react-native';

import { failureText } from '@/api/failures';
import { useRefreshOnFocus } from '@/api/use-refresh-on-focus';
import { PermissionsMapper } from '@/common/permission-names';
import { useThemeColors } from '@/common/theme';
import { useSession } from '@/session/context';
import { Figures, type Figure } from '@/ui/figures';
import { Retry } from '@/ui/retry';
import { PrimaryText } from '@/ui/text';

import { behind } from './detail-screens';
import { useOwnStats } from './queries';

/** What the signed-in user has done himself. */
export function MyStats() {
  const { titleText } = useThemeColors();
  const { userInfo, getPermissions } = useSession();
  const rights = getPermissions('Oblate Register', 0);
  const may = {
    kxOnline: rights.includes(PermissionsMapper.CAN_ADD_OBLATE_ONLINE),
    kxOffline: rights.includes(PermissionsMapper.CAN_ADD_OBLATE_OFFLINE),
    spOnline: rights.includes(PermissionsMapper.CAN_ADD_SP_ONLINE),
    spOffline: rights.includes(PermissionsMapper.CAN_ADD_SP_OFFLINE),
  };
  const { data, error, isFetching, refetch } = useOwnStats({
    kx: may.kxOnline || may.kxOffline,
    sp: may.spOnline || may.spOffline,
  });
  useRefreshOnFocus(refetch);

  const history = (screen: string, status: string) =>
    behind('Workhistory', { screen: 'WorkHistory', params: { screen, status } });
  const rejected = Number(data?.totalDARejected ?? 0) + Number(data?.totalSURejected ?? 0);
  const stats: (Figure & { when?: boolean })[] = [
    {
      label: 'Total updated',
      value: data?.totalUpdated,
      onPress: history('Member Updates', 'All'),
    },
    { label: 'Total Rejected', value: rejected, onPress: history('Member Updates', 'Rejected') },
    { label: 'Total Approved', value: data?.totalApproved },
    { label: 'Pending Review', value: data?.pendingReview },
    {
      label: 'KX Added Online',
      value: data?.kx?.onlineAdded,
      onPress: history('My Oblates', 'Online'),
      when: may.kxOnline,
    },
    {
      label: 'KX Added Offline',
      value: data?.kx?.offlineAdded,
      onPress: history('My Oblates', 'Offline'),
      when: may.kxOffline,
    },
    {
      label: 'SP Added Online',
      value: data?.sp?.onlineAdded,
      onPress: history('SP Entries', 'Online'),
      when: may.spOnline,
    },
    {
      label: 'SP Added Offline',
      value: data?.sp?.offlineAdded,
      onPress: history('SP Entries', 'Offline'),
      when: may.spOffline,
    },
  ];
  const name = userInfo?.first_name;

  return (
    <ScrollView contentContainerStyle={styles.page}>
      <PrimaryText role="heading" style={[styles.welcome, { color: titleText }]}>
        {name ? `Welcome, ${name}!` : ' '}
      </PrimaryText>
      {error && !data && !isFetching ? (
        <Retry failure={failureText(error)} onPress={refetch} />
      ) : (
        <Figures arrows loading={!data} figures={stats.filter(({ when }) => when !== false)} />
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { padding: 20, gap: 24 },
  welcome: { fontFamily: 'Manrope-SemiBold', fontSize: 18 },
});
