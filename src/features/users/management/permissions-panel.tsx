import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { showSuccess } from '@/api/show-success';
import { fuseFilterData } from '@/common/search';
import { Section } from '@/shared-views/cards/record-card';
import { EmptyText } from '@/ui/empty-text';
import { SearchField } from '@/ui/forms/search-field';
import { Switch } from '@/ui/forms/switch';
import { SidePanel } from '@/ui/layers/side-panel';
import { useQuestion } from '@/ui/layers/use-question';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';

import type { RoleArea } from '../records';
import { changePermission, usePermissions } from './queries';
import {
  areaText,
  fullName,
  type ManagedUser,
  type PermissionStatus,
  type ViewPermission,
} from './records';

type Props = { user: ManagedUser; area: RoleArea; open: boolean; onClose: () => void };

/** What a user may do in one of his areas, page by page. */
export const ManagePermissions = ({ user, area, ...panel }: Props) => (
  <SidePanel
    {...panel}
    title="User's permissions"
    subtitle={`${fullName(user)}, ${areaText(area)}`}
  >
    <Permissions area={area} />
  </SidePanel>
);

type Change = { permission: ViewPermission; view: string; status: PermissionStatus };

function Permissions({ area }: { area: RoleArea }) {
  const [text, setText] = useState('');
  const { data, error, isFetching, refetch } = usePermissions(area);
  // After a failed change the rights are read again. If that fails too, nobody knows whether the
  // change went through, so the switches are hidden.
  const shown = error ? undefined : data && fuseFilterData(data, text, ['dwh_view_label'], 2);

  const { ask, question } = useQuestion({
    wording: ({ permission, view, status }: Change) => ({
      title: `Are you sure you want to '${status}' ${permission.permissionLabel} in ${view}?`,
      confirmTitle: `Yes ${status}`,
    }),
    write: ({ permission, status }) => changePermission(area, permission, status),
    onDone: (message) => showSuccess(message, 'Permission changed'),
    closesOnFailure: true,
    onFailure: () => void refetch(),
  });

  return (
    <>
      <SearchField placeholder="Search view name" value={text} onChangeText={setText} />
      {isFetching && !shown && <SkeletonLoader type="manageuser" />}
      {error && !isFetching && <Retry failure={failureText(error)} onPress={refetch} />}
      {shown?.length === 0 && <EmptyText />}
      {shown?.map(({ dwh_view_label: view, view_permissions }) => (
        <Section key={view} title={`${view} :`}>
          {view_permissions.map((permission) => (
            <View key={permission.dupd_dvhp_id} style={styles.row}>
              <PrimaryText style={styles.label}>{permission.permissionLabel}</PrimaryText>
              <Switch
                label={permission.permissionLabel}
                value={permission.dupd_status === 'Active'}
                onChange={(on) => ask({ permission, view, status: on ? 'Active' : 'In-Active' })}
                disabled={isFetching}
              />
            </View>
          ))}
        </Section>
      ))}
      {question}
    </>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { flex: 1 },
});
