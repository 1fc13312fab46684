import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import type { PagedRows } from '@/api/use-paged-list';

/** Up to this offset the bar over the rows stays. */
const NEAR_TOP = 50;
/** After this time new rows have their layout, and can be scrolled to. */
const LAID_OUT_MS = 120;

export type PlaceOptions<Row> = {
  list: PagedRows<Row>;
  keyOf: (row: Row, index: number) => string;
  /** Rows to show in place of the list's own, such as those a filter leaves. No more are loaded. */
  shown?: Row[];
  /** For a header that is a search form: how much of it stays in view above the results. */
  scrollToRowsOffset?: number;
  /** Each change scrolls to the top, such as a new order of the rows. */
  scrollToTopKey?: string;
  /**
   * For a list from which colleagues remove rows: the scroll position stays with the rows that the
   * user looks at. `live`: rows go one by one, even while he scrolls. `renewed`: they go all at
   * once, when the list renews itself.
   */
  keepsPlace?: 'live' | 'renewed';
};

/**
 * Tracks the scroll position, and scrolls to the start of what a search or a filter finds. Beyond the
 * offset `farFrom` a button leads back to the top.
 */
export function usePlaceInList<Row>(options: PlaceOptions<Row>, farFrom: number) {
  const { list, shown, scrollToRowsOffset, scrollToTopKey, keepsPlace, keyOf } = options;
  const rows = shown ?? list.rows;
  const flashList = useRef<FlashListRef<Row>>(null);
  const lastOffset = useRef(0);
  const lastHeight = useRef(0);
  const firstInView = useRef<{ item: Row; viewOffset: number }>(undefined);
  const knownRows = useRef(rows);
  const width = useRef(0);
  const [farDown, setFarDown] = useState(false);
  const [goingDown, setGoingDown] = useState(false);

  const startOfRows = () => flashList.current?.getFirstItemOffset() ?? 0;

  function onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    // An iPhone scrolls beyond the end and springs back: the user hasn't scrolled up then.
    const end = Math.max(0, contentSize.height - layoutMeasurement.height);
    const offset = Math.min(contentOffset.y, end);
    // The same is true when the list gets shorter, as when the skeletons of loading rows go.
    const isCut = contentSize.height < lastHeight.current;
    lastHeight.current = contentSize.height;
    // The last scroll event comes twice, and would count as scrolling up.
    if (offset === lastOffset.current) return;
    const isNearTop = offset <= NEAR_TOP;
    if (!isCut || isNearTop) setGoingDown(!isNearTop && offset > lastOffset.current);
    setFarDown(offset > Math.max(farFrom, startOfRows()));
    lastOffset.current = offset;
    const index = flashList.current?.getFirstVisibleIndex() ?? -1;
    const layout = flashList.current?.getLayout(index);
    const viewOffset = offset - startOfRows() - (layout?.y ?? 0);
    const item = rows[index];
    firstInView.current = item && viewOffset >= 0 ? { item, viewOffset } : undefined;
  }

  /**
   * FlashList's `maintainVisibleContentPosition` isn't enough: while the number of rows stays the
   * same, as in a list of full pages, it looks for the row only near the screen.
   */
  const followRow = useEffectEvent(() => {
    const before = knownRows.current;
    knownRows.current = rows;
    const place = firstInView.current;
    const from = place ? before.indexOf(place.item) : -1;
    if (keepsPlace !== 'renewed' || !place || from < 0) return;
    const indexes = new Map(rows.map((row, index) => [keyOf(row, index), index]));
    // If the first row in view is gone, the next remaining one takes its place, shown in full.
    const at = before.findIndex((row, index) => index >= from && indexes.has(keyOf(row, index)));
    if (at < 0) return;
    const index = indexes.get(keyOf(before[at], at))!;
    const viewOffset = at === from ? place.viewOffset : 0;
    firstInView.current = { item: rows[index], viewOffset };
    if (at === from && index === from) return;
    // The user hasn't scrolled up: treat the next scroll event like that of a shorter list.
    lastHeight.current = Infinity;
    flashList.current?.scrollToIndex({ index, viewOffset, animated: false });
  });
  useLayoutEffect(() => followRow(), [rows]);

  /**
   * Rotating the phone changes the height of all rows: scroll back to the one that was at the top.
   */
  function onLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
    const place = firstInView.current;
    const turned = width.current > 0 && width.current !== layout.width;
    width.current = layout.width;
    if (!turned || !place) return;
    setTimeout(() => flashList.current?.scrollToItem({ ...place, animated: false }), LAID_OUT_MS);
  }

  const renewing = list.loading || list.refreshing;
  const showTop = useEffectEvent(() => {
    // An iPhone shows the refresh spinner above the first row: scrolling to the top would hide it.
    if (renewing && lastOffset.current <= 0) return;
    if (scrollToRowsOffset === undefined) flashList.current?.scrollToTop();
  });
  const showRows = useEffectEvent(() => {
    // The list keeps its scroll position, so new rows at the top would stay above the screen.
    if (keepsPlace) return showTop();
    if (scrollToRowsOffset === undefined || !(list.loading || list.answered || list.failure))
      return;
    // Without rows the empty text or the error is at the end.
    if (!list.loading && !list.rows.length) {
      return void flashList.current?.scrollToEnd({ animated: true });
    }
    flashList.current?.scrollToOffset({
      offset: startOfRows() - scrollToRowsOffset,
      animated: true,
    });
  });
  useEffect(() => {
    if (renewing) showTop();
    const timer = setTimeout(showRows, LAID_OUT_MS);
    return () => clearTimeout(timer);
  }, [renewing]);

  useEffect(() => {
    if (scrollToTopKey) flashList.current?.scrollToTop({ animated: true });
  }, [scrollToTopKey]);

  const bestMatch = shown !== list.rows ? shown?.[0] : undefined;
  useEffect(() => {
    if (bestMatch) showTop();
  }, [bestMatch]);

  const showBar = () => setGoingDown(false);
  return { flashList, farDown, goingDown, showBar, onScroll, onLayout };
}
