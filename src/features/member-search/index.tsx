import { useState, type ComponentType } from 'react';
import { Keyboard } from 'react-native';

import { useApplied } from '@/api/use-paged-list';
import { toastRef } from '@/common/toast';
import { useSession } from '@/session/context';
import { HorizontalChipGroup } from '@/ui/chips';
import { HeaderComponent } from '@/ui/headers';
import { PrimaryView } from '@/ui/screen';
import { TextInput } from '@/ui/text-input';

import { Globalsearch } from './global-search';
import { useGlobalSearch } from './queries';

const GLOBAL = 'Global Search';

/** The tabs with a search of their own; every other one shows the global search. */
const tabBodies: Record<string, ComponentType> = {};

type Props = { route?: { params?: { memName?: string } } };

/** Finds any member of the registry, in as many ways as the user has tabs. */
export function MastersearchScreen({ route }: Props) {
  const { loadMenuTabs } = useSession();
  const tabs = loadMenuTabs('Master Search', 0);
  const [tab, setTab] = useState(tabs[0]);
  const name = route?.params?.memName ?? '';
  const [text, setText] = useState(name);
  const { applied, apply, clear } = useApplied(name || null);
  const found = useGlobalSearch(applied);
  // A name that another feature sent finds its first page only, until the user edits it.
  const [edited, setEdited] = useState(false);
  const list = edited ? found : { ...found, loadMore: () => {} };
  const Body = tabBodies[tab];

  function search() {
    Keyboard.dismiss();
    if (text) apply(text);
    else {
      const message = 'Please enter a search input';
      toastRef.current?.show({ type: 'error', text: message, duration: 2000 });
    }
  }

  function edit(typed: string) {
    setText(typed);
    setEdited(typed !== '');
  }

  function reset() {
    edit('');
    clear();
  }

  const clearable = text !== '' && list.rows.length > 0;
  return (
    <PrimaryView>
      <HeaderComponent
        title="Master search"
        chips={<HorizontalChipGroup tabs={tabs} selected={tab} onSelect={setTab} />}
      >
        {tab === GLOBAL && (
          <TextInput
            placeholder="Search by any name or sl no"
            value={text}
            onChangeText={edit}
            onSubmitEditing={search}
            returnKeyType="search"
            autoCorrect={false}
            icon={
              clearable
                ? { name: 'close-circle', type: 'Ionicons', label: 'Clear search', onPress: reset }
                : { name: 'search', type: 'Ionicons', label: 'Search', onPress: search }
            }
          />
        )}
      </HeaderComponent>
      {Body ? <Body /> : <Globalsearch list={list} />}
    </PrimaryView>
  );
}
