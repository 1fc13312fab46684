import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { dialCall } from '@/common/device';
import { formatPhoneNumber } from '@/common/numbers';
import { useSession } from '@/session/context';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { useDistricts, useStates } from '@/shared-views/areas/places';
import type { Area } from '@/shared-views/areas/records';
import { useAreaChoice } from '@/shared-views/areas/use-area-choice';
import { useStartArea } from '@/shared-views/areas/use-start-area';
import { CardRows } from '@/shared-views/cards/card-rows';
import { Expandable } from '@/ui/expandable';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { FilterPanel } from '@/ui/layers/filter-panel';
import { Retry } from '@/ui/retry';
import { PrimaryView } from '@/ui/screen';
import { SkeletonCards } from '@/ui/skeleton';

import { useContacts } from './queries';
import { contactsOf } from './records';

/** Whom to call, for the district and the state that are chosen. */
export function PointOfContact() {
  const grant = useSession().loadStateAndDistrict('Point of Contact', 0);
  const start = useStartArea(grant, null);
  const [chosen = start, setChosen] = useState<Area>();
  const [choosing, setChoosing] = useState(false);

  const { state, district } = useAreaChoice(chosen ?? {}, grant);
  const area = chosen && { ...chosen, district: chosen.district ?? district.rows?.[0] };
  const hasStates = (state.rows?.length ?? 0) > 1;
  const hasChoice = hasStates || (district.rows?.length ?? 0) > 1;
  const icon = { label: 'Filter', path: AppImages.Filter, onPress: () => setChoosing(true) };

  /** A cleared district stays empty. One that is still loading is filled in when it comes. */
  const choose = (next: Area) =>
    setChosen(next.state === area?.state ? { ...next, district: next.district ?? '' } : next);

  return (
    <PrimaryView>
      <HeaderComponent title="Point of contact" icons={hasChoice ? [icon] : []} />
      <Contacts area={area} />
      <FilterPanel
        open={choosing}
        onClose={() => setChoosing(false)}
        title="Point of contact"
        submitTitle="Search"
        onSubmit={() => {}}
        onClear={() => choose(hasStates ? {} : { state: area?.state })}
      >
        <AreaFields
          area={area ?? {}}
          onChange={choose}
          grant={grant}
          defaultDistrict="first"
          texts={{
            state: 'Select state',
            noState: 'Select',
            district: 'Select district',
            noDistrict: 'Select dist',
            stateFirst: 'Select dist',
          }}
        />
      </FilterPanel>
    </PrimaryView>
  );
}

/** `area` is undefined while the start area is loading. */
function Contacts({ area }: { area?: Area }) {
  const contacts = useContacts();
  // Disabled, because `PointOfContact` loads them. Only errors and retries are handled here.
  const states = useStates({ enabled: false });
  const districts = useDistricts(area?.state, { enabled: false });
  const failed = [contacts, states, districts].filter((one) => one.isError && !one.isFetching);
  const coming = contacts.isFetching ? 4 : area ? 0 : 2;
  return (
    <ScrollView contentContainerStyle={styles.page}>
      {coming > 0 && <SkeletonCards count={coming} height={48} />}
      {failed.length > 0 && (
        <Retry
          failure={failureText(failed[0].error)}
          onPress={() => failed.forEach(({ refetch }) => refetch())}
        />
      )}
      {contactsOf(contacts.data ?? [], area ?? {}).map(({ role, title, entries }) => (
        <Expandable key={role} title={title}>
          <View style={styles.entries}>
            <CardRows
              rows={entries.map(({ name, number }) => ({
                label: name,
                value: formatPhoneNumber(number),
                onPress: () => dialCall(number),
              }))}
            />
          </View>
        </Expandable>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { padding: 20, gap: 16 },
  entries: { padding: 12, gap: 16 },
});
