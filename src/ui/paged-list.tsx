import type { ListRenderItem } from '@shopify/flash-list';
import { useEffect, useState, type ReactElement, type ReactNode } from 'react';
import { Platform, RefreshControl, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';

import { ButtonOpacity } from './buttons';
import { EmptyText } from './empty-text';
import { FadeOverlay, useGround } from './fade-overlay';
import { FloatingButton } from './floating-button';
import { AboveKeyboard, dismissOnDrag, KeyboardAwareScrollView } from './keyboard';
import { Loader } from './loader';
import { Retry } from './retry';
import { RowList } from './row-list';
import { shieldTouch } from './shield';
import { SkeletonCards } from './skeleton';
import { usePlaceInList, type PlaceOptions } from './use-place-in-list';

/** Room for a search field, whose line grows with the phone's text size. */
const useBarHeight = () => 36 + 24 * useWindowDimensions().fontScale;

/**
 * Off: after a refresh it would keep the scroll position and leave new rows above the screen. Don't
 * toggle it while a list is mounted: the list would jump to a stale anchor row.
 */
const newRowsShow = { disabled: true };

/** Browsers have no pull to refresh. */
const canPull = Platform.OS !== 'web';

/** The least time for which the spinner of a pull stays. */
const PULLED_MS = 500;

/** At the top of the rows, unless a search field is there. */
const pillToTop = { quiet: true, icon: { name: 'angle-up', type: 'FontAwesome' } } as const;
const roundToTop = {
  iconOnly: true,
  icon: { name: 'arrow-upward', type: 'MaterialIcons' },
} as const;

type Props<Row> = PlaceOptions<Row> & {
  renderItem: ListRenderItem<Row>;
  /** Scrolls with the rows, above them. */
  header?: ReactElement | null;
  /** The header ends with the rows' own heading: no room between them. */
  headsRows?: boolean;
  /** Lies over the top of the rows and makes way while the user scrolls down. */
  bar?: ReactNode;
  /** The empty state, before the first search and when nothing was found: a text, or more. */
  empty?: ReactNode;
  /** False for lists that the user searches for rather than refreshes. */
  refreshable?: boolean;
  /** A `FloatingButton` over the rows; one that has to make way asks whether they are far down. */
  floating?: (farDown: boolean) => ReactNode;
  /** About how high a row is, for the shapes in its place while it loads. */
  rowHeight?: number;
  /** A text in place of these shapes. */
  loadingText?: string;
  /** The offset from which on a button leads back to the top. */
  farFrom?: number;
};

/**
 * Every long list: skeletons, rows, empty text, error with retry, infinite scroll, refresh and
 * scroll to top.
 */
export function PagedList<Row>(props: Props<Row>) {
  const { list, renderItem, keyOf, header, headsRows, bar, empty, shown } = props;
  const { refreshable = true, rowHeight = 280, loadingText, floating, keepsPlace } = props;
  const colors = useThemeColors();
  const barHeight = useBarHeight();
  const searches = Boolean(bar) || props.scrollToRowsOffset !== undefined;
  const { farFrom = searches ? 200 : 500 } = props;
  const place = usePlaceInList(props, farFrom);
  const { flashList, farDown, goingDown, showBar, onScroll, onLayout } = place;
  const pull = usePull(list);
  // Who reads on needs no way back, and sees the names behind it.
  const leadsToTop = farDown && !goingDown;

  return (
    <AboveKeyboard>
      <View style={styles.frame} onLayout={onLayout}>
        {bar && (
          <Bar height={barHeight} away={goingDown} onFocus={showBar}>
            {bar}
          </Bar>
        )}
        <RowList
          ref={flashList}
          data={shown ?? list.rows}
          renderItem={renderItem}
          keyExtractor={keyOf}
          onScroll={onScroll}
          scrollEventThrottle={16}
          onEndReached={shown ? undefined : list.loadMore}
          onEndReachedThreshold={0.5}
          maintainVisibleContentPosition={keepsPlace === 'live' ? undefined : newRowsShow}
          renderScrollComponent={KeyboardAwareScrollView}
          keyboardDismissMode={dismissOnDrag}
          contentContainerStyle={[styles.rows, Boolean(bar) && { paddingTop: barHeight + 12 }]}
          ListHeaderComponent={
            <>
              {header && <View style={!headsRows && styles.header}>{header}</View>}
              {refreshable && !canPull && <Refresh list={list} />}
            </>
          }
          ListEmptyComponent={
            // It stands from the loading on: screen readers tell what changes in it.
            <View aria-live="polite">
              <InPlaceOfRows {...{ list, empty, rowHeight, loadingText }} />
            </View>
          }
          ListFooterComponent={<Footer list={list} rowHeight={rowHeight} />}
          refreshControl={
            refreshable && canPull ? (
              <RefreshControl
                {...pull}
                progressViewOffset={bar ? barHeight : 0}
                colors={[colors.buttonBackground]}
                tintColor={colors.buttonBackground}
              />
            ) : undefined
          }
        />
        {list.refreshing && !refreshable && <Renewing />}
        {floating && (
          <Animated.View
            // Where its button has slid away, a tap reaches the card below. As a style browsers ignore it.
            pointerEvents="box-none"
            style={[styles.corner, animated.sliding, searches && leadsToTop && styles.aboveTop]}
          >
            {floating(farDown)}
          </Animated.View>
        )}
        <FloatingButton
          title="Scroll to top"
          {...(searches ? roundToTop : pillToTop)}
          away={!leadsToTop}
          onPress={() => {
            // It makes way on the way up.
            shieldTouch();
            flashList.current?.scrollToTop({ animated: true });
          }}
          style={searches ? styles.corner : styles.top}
        />
      </View>
    </AboveKeyboard>
  );
}

type Part<Row> = Pick<Props<Row>, 'list' | 'empty' | 'rowHeight' | 'loadingText'>;

/**
 * `RefreshControl` stops its spinner unless `refreshing` is true in the very next render. The query's
 * own state comes a tick later, and never if there is nothing to load.
 */
function usePull({ refreshing, refresh }: Part<unknown>['list']) {
  const [pulled, setPulled] = useState(false);
  useEffect(() => {
    if (!pulled) return;
    const timer = setTimeout(() => setPulled(false), PULLED_MS);
    return () => clearTimeout(timer);
  }, [pulled]);
  const onRefresh = () => {
    setPulled(true);
    refresh();
  };
  return { refreshing: pulled || refreshing, onRefresh };
}

function InPlaceOfRows<Row>({ list, empty, rowHeight, loadingText }: Part<Row>) {
  if (list.loading && loadingText) return <EmptyText>{loadingText}</EmptyText>;
  if (list.loading) return <SkeletonCards height={rowHeight} />;
  if (list.failure) return <Retry failure={list.failure} onPress={list.retry} />;
  const message = empty ?? 'No data found';
  if (typeof message !== 'string') return message;
  return <EmptyText>{message}</EmptyText>;
}

function Footer<Row>({ list, rowHeight }: Part<Row>) {
  // A single skeleton: with more of them, the first new row would load out of view for who waits at
  // the end.
  if (list.loadingMore) return <SkeletonCards count={1} height={rowHeight} />;
  if (list.failure && list.rows.length) {
    return <Retry failure={list.failure} onPress={list.retry} />;
  }
  return null;
}

type BarProps = {
  height: number;
  away: boolean;
  /** The Tab key has reached what is in it. */
  onFocus: () => void;
  children: ReactNode;
};

function Bar({ height, away, onFocus, children }: BarProps) {
  const backgroundColor = useGround();
  const moved = { opacity: away ? 0 : 1, transform: [{ translateY: away ? -height : 0 }] };
  return (
    <Animated.View
      onFocus={onFocus}
      style={[
        styles.bar,
        animated.sliding,
        moved,
        { height, backgroundColor, pointerEvents: away ? 'none' : 'auto' },
      ]}
    >
      {children}
      <FadeOverlay below />
    </Animated.View>
  );
}

/** For browsers, which have no pull to refresh. */
function Refresh({ list }: Pick<Part<unknown>, 'list'>) {
  const { buttonBackground } = useThemeColors();
  return (
    <View style={styles.refresh}>
      {list.refreshing ? (
        <Loader color={buttonBackground} />
      ) : (
        <ButtonOpacity
          label="Refresh"
          disabled={list.loading}
          onPress={list.refresh}
          style={styles.refreshButton}
        />
      )}
    </View>
  );
}

/** Lies over kept rows (`keepRows`) while the next ones load. */
function Renewing() {
  const { secondaryBackground, buttonBackground } = useThemeColors();
  return (
    <View style={[styles.renewing, { backgroundColor: secondaryBackground }]}>
      <Loader color={buttonBackground} />
    </View>
  );
}

const animated = css.create({
  sliding: { transitionProperty: ['opacity', 'transform'], transitionDuration: 300 },
});

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden' },
  rows: {
    paddingHorizontal: 20,
    paddingTop: 16,
    paddingBottom: 100,
    // Scroll anchoring would pin the skeletons at the end when rows are inserted above them: the new
    // rows stay out of view, and page after page is loaded.
    ...Platform.select({
      web: { overflowAnchor: 'none' },
      // iPhones only scroll, and so pull to refresh, where there is content.
      ios: { flexGrow: 1 },
    }),
  },
  header: { paddingBottom: 16 },
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    // Over the rows, although the Tab key reaches it before them.
    zIndex: 1,
    justifyContent: 'flex-end',
    paddingHorizontal: 20,
  },
  corner: { position: 'absolute', right: 20, bottom: 30, maxWidth: '88%' },
  top: { position: 'absolute', top: 16, alignSelf: 'center' },
  aboveTop: { transform: [{ translateY: -68 }] },
  refresh: { height: 44, alignItems: 'flex-end', justifyContent: 'center' },
  refreshButton: { height: 44, justifyContent: 'center' },
  renewing: {
    position: 'absolute',
    zIndex: 1,
    top: 16,
    alignSelf: 'center',
    padding: 8,
    borderRadius: 24,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.3)',
  },
});
