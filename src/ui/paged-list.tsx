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
 * Disables `maintainVisibleContentPosition`, which would leave new rows above the screen after a
 * refresh. Don't toggle it while a list is mounted: the list would jump to a stale anchor row.
 */
const newRowsShow = { disabled: true };

/** Browsers have no pull to refresh. */
const canPull = Platform.OS !== 'web';

/** How long the spinner stays at least after a pull. */
const PULLED_MS = 500;

/** The "Scroll to top" button. It lies over the top of the rows, unless a search field is there. */
const pillToTop = { quiet: true, icon: { name: 'angle-up', type: 'FontAwesome' } } as const;
const roundToTop = {
  iconOnly: true,
  icon: { name: 'arrow-upward', type: 'MaterialIcons' },
} as const;

type Props<Row> = PlaceOptions<Row> & {
  renderItem: ListRenderItem<Row>;
  /** Scrolls with the rows, above them. */
  header?: ReactElement | null;
  /** The header ends with the rows' own heading, so there is no gap below it. */
  headsRows?: boolean;
  /** Lies over the top of the rows and makes way while the user scrolls down. */
  bar?: ReactNode;
  /** The empty state, before the first search and when nothing was found: a text or an element. */
  empty?: ReactNode;
  /** False for lists that are renewed by a new search instead of a refresh. */
  refreshable?: boolean;
  /** A `FloatingButton` over the rows. It may shrink or slide away while the user is `farDown`. */
  floating?: (farDown: boolean) => ReactNode;
  /** About how high a row is, for the skeletons shown while rows load. */
  rowHeight?: number;
  /** A text in place of these skeletons. */
  loadingText?: string;
  /** The scroll offset beyond which a button leads back to the top. */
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
  // Scrolling down hides the button to the top: it isn't needed then, and would cover names.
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
            // Stays mounted from loading on: screen readers announce what changes in it.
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
            // Lets taps through where the button has slid away. Browsers ignore this as a style.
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
            // The button slides away on the way up, and a second tap would hit the row below.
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
  // Only one skeleton: with more, the first new row would appear above the screen of a user who
  // waits at the end of the list.
  if (list.loadingMore) return <SkeletonCards count={1} height={rowHeight} />;
  if (list.failure && list.rows.length) {
    return <Retry failure={list.failure} onPress={list.retry} />;
  }
  return null;
}

type BarProps = {
  height: number;
  away: boolean;
  /** Called when the Tab key moves the focus into the bar. */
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
      // On iPhones only the content can be scrolled and pulled to refresh, so it fills the list.
      ios: { flexGrow: 1 },
    }),
  },
  header: { paddingBottom: 16 },
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    // Drawn over the rows, though it stands before them, where the Tab key reaches it first.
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
