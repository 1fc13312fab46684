import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { goBack, type ScreenProps } from '@/common/navigation';
import { useThemeColors } from '@/common/theme';
import { showError } from '@/common/toast';
import { PersonHeader } from '@/shared-views/people/profile-header';
import { FloatingButton } from '@/ui/floating-button';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { CustomHeader } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { useModalState } from '@/ui/layers/use-modal-state';
import { useQuestion } from '@/ui/layers/use-question';
import { Loader } from '@/ui/loader';
import { PagedList } from '@/ui/paged-list';
import { Pressable } from '@/ui/pressable';
import { PrimaryView } from '@/ui/screen';

import type { RoleArea } from '../records';
import { AddAreaPanel } from './add-area-panel';
import { LocationAreaDetails } from './area-card';
import { ManagePermissions } from './permissions-panel';
import { addArea, removeArea, useLevels, useRoleAreas } from './queries';
import { ALL_LEVELS, areaText, fullName, type NewArea } from './records';
import { useUserDetails } from './use-user-details';
import { UserStates } from './user-states';

const AREA_ADDED = 'Area added';

/** One user: whether he may sign in, and where he works at which level. */
export function RoleLocationScreen({ route }: ScreenProps<'roleLocation'>) {
  const { selectedUser: user, roleKey } = route.params;
  const { buttonBackground } = useThemeColors();
  const [level, setLevel] = useState(roleKey);
  const levels = useLevels();
  const list = useRoleAreas(user.id, level);
  const details = useUserDetails(user);
  const [adding, setAdding] = useState(false);
  const edited = useModalState<RoleArea>();

  const removal = useQuestion({
    wording: ({ area }: { area: RoleArea; level: string }) => ({
      title: `Are you sure you want remove '${user.first_name}' from ${areaText(area)} as ${area.drm_role_name}?`,
      confirmTitle: 'Yes, delete',
    }),
    write: (removed) => removeArea(user.id, removed.level, removed.area),
    onDone: (message, { area }) => {
      showSuccess(message, 'Area removed');
      list.remove(area.durlm_id);
    },
    // The reload after a failure may show that the area is gone.
    closesOnFailure: true,
    onFailure: list.reload,
  });

  const addition = useAction((area: NewArea) => addArea(user.id, level, area), {
    onSuccess: (message) => {
      showSuccess(message, AREA_ADDED);
      list.reload();
    },
    onSuccessAfterUnmount: (message) => showSuccess(message, AREA_ADDED, { about: fullName(user) }),
    about: () => fullName(user),
    onFailure: list.reload,
  });

  function add() {
    if (level !== ALL_LEVELS) return setAdding(true);
    showError('ALL LEVEL not supported');
  }

  return (
    <PrimaryView>
      <CustomHeader title="Manage user" onBack={() => goBack()} />
      <PagedList
        list={list}
        rowHeight={200}
        keyOf={({ durlm_id }) => String(durlm_id)}
        header={
          <View style={styles.top}>
            <Pressable
              role="button"
              aria-label={`Details of ${fullName(user)}`}
              onPress={details.show}
            >
              <PersonHeader
                name={fullName(user)}
                role={user.role_name}
                corner={details.busy && <Loader color={buttonBackground} />}
              />
            </Pressable>
            <UserStates user={user} />
            <ChoiceField
              label="Permission Level"
              title="Select a level"
              prompt="Select"
              {...rowsFrom<string>(levels)}
              value={level}
              onChoose={setLevel}
              disabled={addition.busy}
              optional
            />
          </View>
        }
        renderItem={({ item }) => (
          <LocationAreaDetails
            item={item}
            editPress={edited.show}
            deletePress={(area) => removal.ask({ area, level })}
          />
        )}
        floating={() => (
          <FloatingButton
            title="Add new area"
            icon={AppImages.Pluse}
            away={list.loading}
            onPress={add}
          />
        )}
      />
      {removal.question}
      {details.layers}
      <AddAreaPanel
        key={level}
        user={user}
        level={level}
        open={adding}
        onClose={() => setAdding(false)}
        onAdd={addition.run}
        busy={addition.busy}
      />
      {edited.subject && (
        <ManagePermissions
          user={user}
          area={edited.subject}
          open={edited.open}
          onClose={edited.close}
        />
      )}
    </PrimaryView>
  );
}

const styles = StyleSheet.create({ top: { gap: 16 } });
