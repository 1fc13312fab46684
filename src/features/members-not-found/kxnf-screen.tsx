import { useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useLatestCallback } from '@/common/use-latest-callback';
import { useSession } from '@/session/context';
import { useOwnStartArea } from '@/shared-views/areas/use-start-area';
import { HorizontalChipGroup } from '@/ui/chips';
import { HeaderComponent, type HeaderIcon } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { useFilter } from '@/ui/layers/use-filter';
import { useQuestion } from '@/ui/layers/use-question';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';
import { StartUpData } from '@/ui/start-up-data';

import { KXNFBottomModal } from './entry/entry-sheet';
import { KXNFmembers } from './filing-card';
import { DisplayPanel, KXNFFilterPanel } from './filter-panels';
import { deleteFiling, useFilings, type FilingsQuery } from './queries';
import { countOfArea, countOfRest, noFilter, type KXNFRecord } from './records';
import { useDetailsSheet } from './use-details-sheet';

/** Whose filings each tab shows. */
const lists: Record<string, FilingsQuery['of']> = { 'My KXNF': 'my', 'Others KXNF': 'others' };

/** The members of whom workers found no record. Each is filed, and followed until he is in KX. */
export function KXNF() {
  const session = useSession();
  const tabs = session.loadMenuTabs('KXNF', 0);
  const [tab = '', setTab] = useState(tabs[0]);
  const of = lists[tab] as FilingsQuery['of'] | undefined;
  const isOthers = of === 'others';

  const grant = session.loadGlobalStateAndDistrict('Others KXNF', 1, 'KXNF');
  const start = useOwnStartArea(grant);
  const filter = useFilter(noFilter, (query) =>
    isOthers ? countOfRest(query) : countOfRest(query) + countOfArea(query.home),
  );
  const { applied } = filter;
  const [placing, setPlacing] = useState(false);
  /** The turn of the filter with which the tab was opened. */
  const [firstTurn, setFirstTurn] = useState(0);

  const workersOf = isOthers ? (applied.query.workersOf ?? start) : undefined;
  const isKnown = !isOthers || workersOf !== undefined;
  const isFirst = applied.turn === firstTurn;
  const query = of && isKnown && { ...applied.query, of, workersOf, isFirst };
  const list = useFilings(query ? { query, turn: applied.turn } : null);
  /** Clears the old rows: a stale filing could be opened from them, and be edited again. */
  const reload = useLatestCallback(() => filter.apply(applied.query, true));

  const details = useDetailsSheet();
  const entry = useEntrySheets(list, reload);
  const deletion = useDeletion(list, entry.forget);

  function openTab(next: string) {
    if (next === tab) return;
    setTab(next);
    setFirstTurn(applied.turn + 1);
    filter.apply({ ...noFilter, workersOf: applied.query.workersOf });
  }

  const displayIcon: HeaderIcon = {
    label: 'Search',
    path: AppImages.MasterSearch,
    badge: countOfArea(applied.query.home),
    onPress: () => setPlacing(true),
  };
  const addIcon = { label: 'Add to KXNF', source: AppImages.add, onPress: entry.add };

  return (
    <PrimaryView>
      <HeaderComponent
        title="KXNF"
        icons={[...(isOthers ? [displayIcon] : []), filter.icon, ...(of === 'my' ? [addIcon] : [])]}
        chips={
          tabs.length > 0 && <HorizontalChipGroup tabs={tabs} selected={tab} onSelect={openTab} />
        }
      />
      {of && (
        <StartUpData needs={['profile']}>
          <PagedList
            list={{ ...list, loading: list.loading || !query }}
            rowHeight={300}
            keyOf={({ id }) => String(id)}
            renderItem={({ item }) => (
              <KXNFmembers
                item={item}
                managePress={details.show}
                editPress={entry.amend}
                deletePress={deletion.ask}
              />
            )}
          />
        </StartUpData>
      )}
      <KXNFFilterPanel
        filter={filter}
        title={tab}
        isOthers={isOthers}
        start={start}
        grant={grant}
      />
      <DisplayPanel filter={filter} title={tab} open={placing} onClose={() => setPlacing(false)} />
      {details.layers}
      {deletion.question}
      {entry.sheets}
    </PrimaryView>
  );
}

const useDeletion = (
  { remove, renew }: Pick<ReturnType<typeof useFilings>, 'remove' | 'renew'>,
  onDeleted: (id: KXNFRecord['id']) => void,
) =>
  useQuestion({
    wording: () => ({
      title: 'Are you sure you want to delete this Item?',
      confirmTitle: 'Yes, delete',
    }),
    write: deleteFiling,
    onDone: (message, { id }) => {
      showSuccess(message, 'Deleted', { simple: true });
      remove(id);
      onDeleted(id);
    },
    // The list may be stale: the filing may have been deleted or closed already.
    onFailure: renew,
    meta: { simple: true },
  });

type Amendment = {
  filing: KXNFRecord;
  /** A React key: opened anew, a filing has a new form. */
  turn: number;
  open: boolean;
  /** The sheet was closed during the write, and keeps the edits in case the write fails. */
  unsent: boolean;
};

/** Files members one after the other, and amends filings. */
function useEntrySheets(
  { rows, renew, renewing }: Pick<ReturnType<typeof useFilings>, 'rows' | 'renew' | 'renewing'>,
  onFiled: () => void,
) {
  const [adding, setAdding] = useState(false);
  /** The filing that was opened last, and all that are unsent. */
  const [amended, setAmended] = useState<Amendment[]>([]);

  const change = (turn: number, changes: Partial<Amendment>) =>
    setAmended((all) => all.map((one) => (one.turn === turn ? { ...one, ...changes } : one)));

  function amend(filing: KXNFRecord) {
    // The worker may have changed the filing on another phone since the list was loaded.
    renew();
    const unsent = amended.filter((one) => one.unsent);
    const own = unsent.find((one) => one.filing.id === filing.id);
    if (own) return change(own.turn, { open: true });
    const turn = (amended.at(-1)?.turn ?? 0) + 1;
    setAmended([...unsent, { filing, turn, open: true, unsent: false }]);
  }

  /** Drops the unsent edits of a deleted filing. */
  const forget = (id: KXNFRecord['id']) =>
    setAmended((all) => all.filter(({ filing }) => filing.id !== id));

  const sheets = (
    <>
      <KXNFBottomModal
        open={adding}
        onClose={() => setAdding(false)}
        onFiled={onFiled}
        onFailed={renew}
      />
      {amended.map(({ filing, turn, open }) => (
        <KXNFBottomModal
          key={turn}
          filing={filing}
          listed={rows.find(({ id }) => id === filing.id)}
          renewing={renewing}
          open={open}
          onClose={(isSending) => change(turn, { open: false, unsent: isSending })}
          onFiled={() => {
            change(turn, { unsent: false });
            onFiled();
          }}
          onFailed={renew}
        />
      ))}
    </>
  );
  return { add: () => setAdding(true), amend, forget, sheets };
}
