import { deepEqual } from '@/common/form';
import { showError } from '@/common/toast';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { startArea, type Area } from '@/shared-views/areas/records';
import { useWithOnlyDistrict } from '@/shared-views/areas/use-with-only-district';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { TextInput } from '@/ui/forms/text-input';
import { FilterPanel } from '@/ui/layers/filter-panel';
import type { useFilter } from '@/ui/layers/use-filter';

import { useFilterLists } from './queries';
import { filterForArea, views, withoutEmojis, type MonitorFilter, type View } from './records';

const NOTHING = 'No search results found';

/**
 * Colleagues visit members and make wishlists all the time, so lists older than this are stale:
 * they are refetched when a field opens.
 */
const LASTS_MS = 30_000;

type Filter = ReturnType<typeof useFilter<MonitorFilter>>;
type Props = { filter: Filter; grant: AreaScope };

/** Opens an area directly, and filters the members of a PIN code. */
export function MonitorFilterPanel({ filter, grant }: Props) {
  const { draft, edit, apply, panel } = filter;
  const { state, district, pin } = draft;
  const area = useWithOnlyDistrict({ state, district, pin }, grant);

  function submit() {
    if (!area.state) {
      showError('At least select a state');
      return false;
    }
    apply(area.pin ? { ...draft, ...area } : filterForArea(area, draft));
  }

  return (
    <FilterPanel
      {...panel}
      title="Print and monitor"
      onClear={() => apply(filterForArea({ state: startArea(grant).state }, draft), true)}
      onSubmit={submit}
    >
      <AreaFields
        area={area}
        // Another area has other members, so the filters on the former ones are cleared.
        onChange={(chosen) => {
          if (deepEqual(chosen, area)) return;
          edit({ ...chosen, address: '', name: '', visitor: undefined, wishlist: undefined });
        }}
        grant={grant}
        defaultDistrict="only"
        pin="picked"
        texts={{
          noDistrict: '(Select a district)',
          stateFirst: 'Select a state first',
          noPin: '(Select a pincode)',
          districtFirst: 'Select a district first',
        }}
      />
      {filter.applied.query.pin && <MemberFields filter={filter} area={area} onSubmit={submit} />}
    </FilterPanel>
  );
}

type FieldProps = { filter: Filter; area: Area; onSubmit: () => void };

/** Only for a PIN code, where members are on screen. */
function MemberFields({ filter: { draft, edit }, area, onSubmit }: FieldProps) {
  const { view, address, name } = draft;
  const search = { returnKeyType: 'search' as const, onSubmitEditing: onSubmit };
  return (
    <>
      <ChoiceField
        label="Filter by view type"
        title="Select type"
        prompt="select type"
        rows={Object.keys(views) as View[]}
        text={(row) => views[row]}
        asWritten
        value={view && views[view]}
        onChoose={(chosen) => edit({ view: chosen, name: chosen === 'open' ? '' : name })}
      />
      <TextInput
        label="Filter by address"
        placeholder="Enter address"
        value={address}
        clean={withoutEmojis}
        onChangeText={(text) => edit({ address: text })}
        {...search}
      />
      {view === 'listed' && (
        <TextInput
          label="Search by name"
          placeholder="Enter name"
          value={name}
          onChangeText={(text) => edit({ name: text })}
          {...search}
        />
      )}
      {view === 'visited' && area.pin && <VisitFields draft={draft} edit={edit} area={area} />}
    </>
  );
}

type VisitProps = Pick<Filter, 'draft' | 'edit'> & { area: Area };

function VisitFields({ draft, edit, area }: VisitProps) {
  const { category, visitor, wishlist } = draft;
  const lists = useFilterLists(area);
  return (
    <>
      <ChoiceField
        label="Feedback category"
        title="Select category"
        prompt="(Select a catagory)"
        {...rowsFrom(lists.categories)}
        text={({ feedbackMsg }) => feedbackMsg}
        asWritten
        value={category?.feedbackMsg}
        onChoose={(chosen) => edit({ category: chosen })}
        onClear={() => edit({ category: undefined })}
        optional
      />
      <ChoiceField
        label="Filter by Visited user"
        title="Select user"
        prompt="select user"
        emptyText={NOTHING}
        {...rowsFrom(lists.visitors, LASTS_MS)}
        text={({ userName }) => userName}
        asWritten
        search={{ placeholder: 'Search user' }}
        value={visitor?.userName}
        isChosen={({ user_id }) => user_id === visitor?.user_id}
        onChoose={(chosen) => edit({ visitor: chosen })}
        onClear={() => edit({ visitor: undefined })}
        optional
      />
      <ChoiceField
        label="Filter by wishlist"
        title="Select wishlist"
        prompt="select wishlist"
        emptyText={NOTHING}
        {...rowsFrom(lists.wishlists, LASTS_MS)}
        text={({ title }) => title}
        asWritten
        search={{ placeholder: 'Enter wishlist name' }}
        value={wishlist?.title}
        isChosen={({ id }) => id === wishlist?.id}
        onChoose={(chosen) => edit({ wishlist: chosen })}
        onClear={() => edit({ wishlist: undefined })}
        optional
      />
    </>
  );
}
