import { navigate } from '@/common/navigation';
import { useDebouncedCallback } from '@/common/use-debounced-callback';
import { useSession } from '@/session/context';
import { USER_CHANGED } from '@/session/event-bus';
import { useAppEvent } from '@/session/use-app-event';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { SearchField } from '@/ui/forms/search-field';
import { HeaderComponent } from '@/ui/headers';
import { FilterPanel } from '@/ui/layers/filter-panel';
import { computeBadgeCount, useFilter } from '@/ui/layers/use-filter';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';

import { useLevels, useUsers, type UserFilter } from './queries';
import { ALL_LEVELS, type ManagedUser } from './records';
import { Userlists } from './user-card';

const REST_MS = 450;

const noFilter: UserFilter = { search: '', level: ALL_LEVELS };

const countFilters = ({ state, district, level }: UserFilter) =>
  computeBadgeCount({ state, district, level: level === ALL_LEVELS ? '' : level });

const openRole = (selectedUser: ManagedUser, roleKey: string) =>
  navigate('roleLocation', { selectedUser, roleKey });

/** The users whom an administrator manages, each with the levels at which he works. */
export function UserListScreen() {
  const filter = useFilter(noFilter, countFilters);
  const { draft, edit, apply } = filter;
  const list = useUsers(filter.applied);
  const { patch } = list;
  useAppEvent(USER_CHANGED, ({ id, ...changes }) => patch(id, changes));

  const { run: searchSoon, cancel } = useDebouncedCallback(() => apply(undefined, true), REST_MS);

  /** A search also applies the filter's draft. */
  function searchFor(search: string) {
    cancel();
    apply({ ...draft, search });
  }

  function type(search: string) {
    if (!search.trim()) return searchFor('');
    edit({ search });
    searchSoon();
  }

  return (
    <PrimaryView>
      <HeaderComponent title="Manage users" icons={[filter.icon]}>
        <SearchField
          placeholder="Search by anything"
          value={draft.search}
          onChangeText={type}
          onSearch={() => searchFor(draft.search)}
        />
      </HeaderComponent>
      <PagedList
        list={list}
        rowHeight={220}
        keyOf={({ id }) => String(id)}
        renderItem={({ item }) => <Userlists item={item} onRole={openRole} />}
      />
      <UserFilterPanel filter={filter} onSubmit={() => searchFor('')} />
    </PrimaryView>
  );
}

type PanelProps = { filter: ReturnType<typeof useFilter<UserFilter>>; onSubmit: () => void };

function UserFilterPanel({ filter, onSubmit }: PanelProps) {
  const { draft, edit, panel } = filter;
  const { loadGlobalStateAndDistrict } = useSession();
  const levels = useLevels();
  return (
    <FilterPanel {...panel} title="Manage users" submitTitle="Search" onSubmit={onSubmit}>
      <AreaFields
        area={draft}
        onChange={({ state, district }) => edit({ state, district })}
        grant={loadGlobalStateAndDistrict('Manage User', 0)}
        texts={{
          state: 'Select state',
          noState: 'Select',
          district: 'Select district',
          noDistrict: 'Select',
        }}
      />
      <ChoiceField
        label="Select role"
        title="Select a role"
        prompt={ALL_LEVELS}
        {...rowsFrom<string>(levels)}
        value={draft.level}
        onChoose={(level) => edit({ level })}
        onClear={draft.level === ALL_LEVELS ? undefined : () => edit({ level: ALL_LEVELS })}
      />
    </FilterPanel>
  );
}
