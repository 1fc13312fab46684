import { useState, type ReactElement, type ReactNode } from 'react';

import { isOutcomeUnknown } from '@/api/api-error';
import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { useLookup } from '@/api/use-lookup';
import type { PagedRows } from '@/api/use-paged-list';
import { readIfAllowed } from '@/api/write-checks';
import { TOAST_MS } from '@/common/toast';
import { useLatestCallback } from '@/common/use-latest-callback';
import { RecordCard, type CardRow } from '@/shared-views/cards/record-card';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PagedList } from '@/ui/paged-list';

import type { Choice, Wording } from './decision-dialog';
import { MergeSheet } from './merge-sheet';
import { asksTheSame, type MergeDecision, type MergeDetails, type MergePart } from './records';

type Key = string | number;

export const COPIED = 'Copied successfully';

type Managed<Request, Part> = { request: Request; details: MergeDetails<Part> };

type Props<Request, Part> = {
  list: PagedRows<Request> & { patch: (key: Key, changes: { isDisabled: boolean }) => void };
  /** Tells which requests are listed, where the district has others too. */
  header?: ReactElement;
  keyOf: (request: Request) => Key;
  rowsOf: (request: Request) => CardRow[];
  load: (request: Request, signal: AbortSignal) => Promise<MergeDetails<Part>>;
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

export function MergeList<Request extends { isDisabled?: boolean }, Part extends MergePart>(
  props: Props<Request, Part>,
) {
  const { list, keyOf, rowsOf, load, titleOf, draw, choiceOf, wording, send } = props;
  const sheet = useModalState<Managed<Request, Part>>();
  const managed = sheet.subject;
  const [asked, setAsked] = useState<Key>();

  const { run: find, busy: finding } = useLookup(load, (details, request) =>
    sheet.show({ request, details }),
  );
  function manage(request: Request) {
    setAsked(keyOf(request));
    find(request);
  }

  const tellSuccess = (message: string) => showSuccess(message, 'Review submitted successfully');
  /**
   * Sends a decision. If it is refused, as when a colleague was first, the request is loaded again
   * and shown as it is now.
   */
  async function trySending(...[request, decision, details]: Parameters<typeof send>) {
    try {
      return await send(request, decision, details);
    } catch (failure) {
      const now = isOutcomeUnknown(failure)
        ? undefined
        : await readIfAllowed((signal) => load(request, signal)).catch(() => undefined);
      if (now) follow(request, details, now);
      throw failure;
    }
  }
  const follow = useLatestCallback(
    (request: Request, seen: MergeDetails<Part>, now: MergeDetails<Part>) => {
      // A request without parts can't be told from a reviewed one, so it counts as reviewed.
      if (now.parts.length && asksTheSame(now.parts, seen.parts)) return;
      const isManaged = sheet.open && request === managed?.request;
      if (!now.parts.length) {
        list.patch(keyOf(request), { isDisabled: true });
        if (isManaged) sheet.close();
      } else if (isManaged) {
        sheet.show({ request, details: now });
      }
    },
  );

  const { run: decide, isBusy } = useAction(trySending, {
    keyOf,
    onSuccess: (message, request) => {
      list.patch(keyOf(request), { isDisabled: true });
      // A race: the reviewer may have opened another request meanwhile.
      if (request === managed?.request) sheet.close();
      tellSuccess(message);
    },
    onSuccessAfterUnmount: tellSuccess,
    meta: { toastMs: TOAST_MS.long },
  });

  return (
    <>
      <PagedList
        list={list}
        header={props.header}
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
          onDecide={(decision) => decide(managed.request, decision, managed.details)}
        >
          {draw(managed.request, managed.details)}
        </MergeSheet>
      )}
    </>
  );
}
