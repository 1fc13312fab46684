import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';

import { failureText, type FailureMeta } from '@/api/failures';
import { queryClient } from '@/api/query-client';
import { inBackground } from '@/api/request-slots';
import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { useApplied, type Applied } from '@/api/use-applied';
import { SuccessSheet } from '@/ui/layers/success';

import { NewWishlistDialog } from './new-wishlist';
import type { Wishlist, WishlistSource } from './wishlist';
import { WishlistSheet } from './wishlist-sheet';

type Options<Row> = {
  /** The row's own wishlists: those of its kind, in its area. */
  sourceOf: (row: Row) => WishlistSource;
  /** Identifies the row. While it is being added to a wishlist, it can't be added to another. */
  idOf: (row: Row) => string | number | undefined;
  /** The name that the sheet shows above its search field. */
  nameOf: (row: Row) => string | null | undefined;
  /** Update the list here: mark the row, or remove it. */
  onAdded: (row: Row, wishlist: Wishlist) => void;
  /** Runs when the row wasn't added: it may be stale, as when a colleague was first. */
  onFailure?: () => void;
  /** The texts of a panel that reports the success in place of the toast. */
  success?: (wishlist: Wishlist) => { title: string; subtitle: string };
  /** Replaces the usual text for an empty list. */
  emptyText?: string;
  /** How failures and successes are reported. */
  meta?: FailureMeta;
};

/**
 * Puts a row into a wishlist, which the user finds or creates in a sheet: give `open` to a card's
 * button, and draw `sheet` in the screen.
 */
export function useWishlistSheet<Row>(options: Options<Row>) {
  const { sourceOf, idOf, nameOf, onAdded, onFailure, success, emptyText, meta } = options;
  const { applied: asked, apply: ask } = useApplied<Row>();
  const [step, setStep] = useState<'none' | 'choice' | 'added' | 'success'>('none');
  const [naming, setNaming] = useState(false);
  const [added, setAdded] = useState<Wishlist>();

  const source = asked && sourceOf(asked.query);
  const queryKey = ['wishlists', ...(source?.listKey ?? [])];
  const { data, error, isFetching, refetch } = useQuery({
    queryKey,
    queryFn: ({ signal }) =>
      source!.load(queryClient.getQueryData(queryKey) ? inBackground(signal) : signal),
    // Stale while revalidate: cached wishlists show at once, and each opening refetches them in the
    // background.
    enabled: step === 'choice',
    staleTime: 0,
    gcTime: Infinity,
    meta: { ...meta, silentRefetch: true },
  });

  function tellAdded(text: string, { query: row }: Applied<Row>, wishlist: Wishlist) {
    showSuccess(text, 'Successfully added', meta);
    onAdded(row, wishlist);
  }
  const { run: add, isBusy } = useAction(
    ({ query: row }: Applied<Row>, wishlist: Wishlist) => sourceOf(row).add(wishlist),
    {
      onSuccess: (text, to, wishlist) => {
        const isOpen = step === 'choice' && idOf(to.query) === idOf(asked!.query);
        if (isOpen) setStep(success ? 'added' : 'none');
        if (!isOpen || !success) return tellAdded(text, to, wishlist);
        setAdded(wishlist);
        onAdded(to.query, wishlist);
      },
      onSuccessAfterUnmount: tellAdded,
      onFailure: () => {
        // A colleague may have deleted the wishlist.
        refetch();
        onFailure?.();
      },
      keyOf: ({ query: row }) => idOf(row),
      meta,
    },
  );

  /** Resets rather than refetches: in a stale list the new wishlist would seem to be missing. */
  const reload = () => queryClient.resetQueries({ queryKey });

  const sheet = asked && source && (
    <>
      <WishlistSheet
        key={asked.turn}
        open={step === 'choice'}
        onClose={() => setStep('none')}
        onClosed={() => {
          if (step === 'added') setStep('success');
        }}
        name={nameOf(asked.query)}
        wishlists={data?.filter(({ locked }) => !locked)}
        emptyText={emptyText}
        failure={error && !data && !isFetching ? failureText(error) : null}
        onRetry={refetch}
        onCreate={() => setNaming(true)}
        onAdd={(wishlist) => add(asked, wishlist)}
        busy={isBusy(idOf(asked.query))}
      />
      <NewWishlistDialog
        {...source}
        keepsName
        open={naming}
        onClose={() => setNaming(false)}
        others={data ?? []}
        onCreated={reload}
        renew={reload}
        meta={meta}
      />
      {success && added && (
        <SuccessSheet
          {...success(added)}
          open={step === 'success'}
          onClose={() => setStep('none')}
          button={{ title: 'Done', onPress: () => setStep('none') }}
        />
      )}
    </>
  );

  return {
    open: (row: Row) => {
      ask(row);
      setStep('choice');
    },
    sheet,
  };
}
