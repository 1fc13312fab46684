import { useState, type ReactNode } from 'react';

import { mayBeDone } from '@/api/api-error';
import { showDone } from '@/api/show-done';
import { useAction } from '@/api/use-action';
import { useLookup } from '@/api/use-lookup';
import type { PagedRows } from '@/api/use-paged-list';
import { deepEqual } from '@/common/form';
import { TOAST_MS } from '@/common/toast';
import { useKeepScreen } from '@/common/use-keep-screen';
import { useNewest } from '@/common/use-newest';
import { RecordCard, type CardRow } from '@/shared-views/cards/record-card';
import { useOpened } from '@/ui/layers/use-opened';
import { PagedList } from '@/ui/paged-list';

import type { Choice, Draft, Wording } from './decision-dialog';
import { MergeSheet } from './merge-sheet';
import type { MergeDecision, MergeDetails } from './records';

type Key = string | number;

export const COPIED = 'Copied successfully';

type Managed<Request, Part> = { request: Request; details: MergeDetails<Part>; draft?: Draft };

type Props<Request, Part> = {
  list: PagedRows<Request> & { patch: (key: Key, changes: { isDisabled: boolean }) => void };
  keyOf: (request: Request) => Key;
  rowsOf: (request: Request) => CardRow[];
  load: (request: Request, signal?: AbortSignal) => Promise<MergeDetails<Part>>;
  titleOf: (request: Request) => string;
  /** The request in full. */
  draw: (request: Request, details: MergeDetails<Part>) => ReactNode;
  choiceOf: (part: Part) => Choice;
  wording: Wording;
  send: (
    request: Request,
    decision: MergeDecision<Part>,
    details: MergeDetails<Part>,
  ) => Promise<string>;
};

export function MergeList<Request extends { isDisabled?: boolean }, Part>(
  props: Props<Request, Part>,
) {
  const { list, keyOf, rowsOf, load, titleOf, draw, choiceOf, wording, send } = props;
  const sheet = useOpened<Managed<Request, Part>>();
  const managed = sheet.subject;
  const [asked, setAsked] = useState<Key>();

  /** Requests whose dialog was closed while the decision was in flight: it may fail yet. */
  const [unsent, setUnsent] = useState<Managed<Request, Part>[]>([]);
  const forget = (request: Request) =>
    setUnsent((all) => all.filter((one) => one.request !== request));

  const {
    run: find,
    drop,
    busy: finding,
  } = useLookup(load, (details, request) => sheet.show({ request, details }));
  function manage(request: Request) {
    drop();
    const begun = unsent.find((one) => keyOf(one.request) === keyOf(request));
    if (begun) return sheet.show(begun);
    setAsked(keyOf(request));
    find(request);
  }

  const tellDone = (message: string) => showDone(message, 'Review submitted successfully');
  /** Refused where others were first: what they have made of the request is shown. */
  async function trySending(...[request, decision, details]: Parameters<typeof send>) {
    try {
      return await send(request, decision, details);
    } catch (failure) {
      const now = mayBeDone(failure) ? null : await load(request).catch(() => null);
      if (now) follow(request, details, now);
      throw failure;
    }
  }
  const follow = useNewest(
    (request: Request, seen: MergeDetails<Part>, now: MergeDetails<Part>) => {
      // Without parts it can't be told from a reviewed one.
      if (now.parts.length && deepEqual(now.parts, seen.parts)) return;
      const isManaged = sheet.open && request === managed?.request;
      forget(request);
      if (!now.parts.length) {
        list.patch(keyOf(request), { isDisabled: true });
        if (isManaged) sheet.close();
      } else if (isManaged) {
        sheet.show({ request, details: now });
      }
    },
  );

  const {
    run: decide,
    busy: deciding,
    isBusy,
  } = useAction(trySending, {
    keyOf,
    onSuccess: (message, request) => {
      forget(request);
      list.patch(keyOf(request), { isDisabled: true });
      // A race: the reviewer may have opened another request meanwhile.
      if (request === managed?.request) sheet.close();
      tellDone(message);
    },
    onLeft: tellDone,
    meta: { toastMs: TOAST_MS.long },
  });
  useKeepScreen(deciding || unsent.length > 0);

  return (
    <>
      <PagedList
        list={list}
        keyOf={(request) => String(keyOf(request))}
        renderItem={({ item }) => (
          <RecordCard
            empty="--"
            rows={rowsOf(item)}
            actions={[
              {
                title: 'Manage',
                onPress: () => manage(item),
                busy: isBusy(keyOf(item)) || (finding && asked === keyOf(item)),
                disabled: item.isDisabled,
              },
            ]}
          />
        )}
      />
      {managed && (
        <MergeSheet
          key={sheet.applied!.turn}
          title={titleOf(managed.request)}
          open={sheet.open}
          onClose={sheet.close}
          parts={managed.details.parts}
          choiceOf={choiceOf}
          wording={wording}
          busy={isBusy(keyOf(managed.request))}
          unsent={unsent.find((one) => one.request === managed.request)?.draft}
          onUnsent={(draft) => {
            forget(managed.request);
            if (draft) setUnsent((all) => [...all, { ...managed, draft }]);
          }}
          onDecide={(decision) => decide(managed.request, decision, managed.details)}
        >
          {draw(managed.request, managed.details)}
        </MergeSheet>
      )}
    </>
  );
}
