import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import type { PagedRows } from '@/api/use-paged-list';

/** Up to this offset the bar over the rows stays. */
const NEAR_TOP = 50;
/** After this time new rows have their layout, and can be scrolled to. */
const LAID_OUT_MS = 120;

export type PlaceOptions<Row> = {
  list: PagedRows<Row>;
  /** Rows to show in place of the list's own, such as those a filter leaves. No more are loaded. */
  shown?: Row[];
  /** The header is a search form: how much of it stays in view above what it finds. */
  leadToRows?: number;
  /** Each change leads back to the top, such as another order of the rows. */
  topWith?: string;
  /** Colleagues remove rows meanwhile: the scroll position stays with what the user looks at. */
  keepsPlace?: boolean;
};

/**
 * Tracks the scroll position, and scrolls to the start of what a search or a filter finds. Beyond the
 * offset `farFrom` a button leads back to the top.
 */
export function usePlaceInList<Row>(options: PlaceOptions<Row>, farFrom: number) {
  const { list, shown, leadToRows, topWith, keepsPlace } = options;
  const flashList = useRef<FlashListRef<Row>>(null);
  const lastOffset = useRef(0);
  const lastHeight = useRef(0);
  const firstInView = useRef<{ item: Row; viewOffset: number }>(undefined);
  const width = useRef(0);
  const [farDown, setFarDown] = useState(false);
  const [goingDown, setGoingDown] = useState(false);

  const startOfRows = () => flashList.current?.getFirstItemOffset() ?? 0;

  function onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    // An iPhone scrolls beyond the end, and springs back: nobody has scrolled up then.
    const end = Math.max(0, contentSize.height - layoutMeasurement.height);
    const offset = Math.min(contentOffset.y, end);
    // Nor where the list gets shorter, as when the shapes of loading rows go.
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
    const item = (shown ?? list.rows)[index];
    firstInView.current = item && viewOffset > 0 ? { item, viewOffset } : undefined;
  }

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
    // At its top an iPhone shows the refresh spinner above the rows, and would scroll it away.
    if (renewing && lastOffset.current <= 0) return;
    if (leadToRows === undefined) flashList.current?.scrollToTop();
  });
  const showRows = useEffectEvent(() => {
    // New rows on top are above the screen there.
    if (keepsPlace) return showTop();
    if (leadToRows === undefined || !(list.loading || list.answered || list.failure)) return;
    // Without rows the empty text or the error is at the end.
    if (!list.loading && !list.rows.length) {
      return void flashList.current?.scrollToEnd({ animated: true });
    }
    flashList.current?.scrollToOffset({ offset: startOfRows() - leadToRows, animated: true });
  });
  useEffect(() => {
    if (renewing) showTop();
    const timer = setTimeout(showRows, LAID_OUT_MS);
    return () => clearTimeout(timer);
  }, [renewing]);

  useEffect(() => {
    if (topWith) flashList.current?.scrollToTop({ animated: true });
  }, [topWith]);

  const bestMatch = shown !== list.rows ? shown?.[0] : undefined;
  useEffect(() => {
    if (bestMatch) showTop();
  }, [bestMatch]);

  const showBar = () => setGoingDown(false);
  return { flashList, farDown, goingDown, showBar, onScroll, onLayout };
}
