import { FlashList, type FlashListRef, type ListRenderItem } from '@shopify/flash-list';
import { useRef, useState, type ReactElement, type ReactNode } from 'react';
import {
  ActivityIndicator,
  Pressable,
  RefreshControl,
  StyleSheet,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import type { PagedRows } from '@/api/use-paged-list';
import { useThemeColors } from '@/common/theme';

import { ButtonOpacity } from './buttons';
import { Icon } from './icon';
import { SkeletonLoader } from './skeleton';
import { PrimaryText } from './text';

/** From this offset on a button leads back to the top. */
const FAR_DOWN = 200;

type Props<Row> = {
  list: PagedRows<Row>;
  renderItem: ListRenderItem<Row>;
  keyOf: (row: Row, index: number) => string;
  /** Scrolls with the rows, above them. */
  header?: ReactElement | null;
  /** In place of rows before anything was asked for, and when nothing was found. */
  empty?: ReactNode;
  /** Rows to show in place of the list's own, such as those a local filter leaves. */
  shown?: Row[];
  /** False for lists that the user searches for rather than refreshes. */
  refreshable?: boolean;
};

/** The frame of every long list: first load, rows, nothing found, failure, further pages, top. */
export function PagedList<Row>(props: Props<Row>) {
  const { list, renderItem, keyOf, header, empty, refreshable = true } = props;
  const { shown = list.rows } = props;
  const colors = useThemeColors();
  const flashList = useRef<FlashListRef<Row>>(null);
  const [farDown, setFarDown] = useState(false);

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    setFarDown(nativeEvent.contentOffset.y > FAR_DOWN);

  return (
    <View style={styles.frame}>
      <FlashList
        ref={flashList}
        data={shown}
        renderItem={renderItem}
        keyExtractor={keyOf}
        onScroll={onScroll}
        scrollEventThrottle={100}
        onEndReached={shown === list.rows ? list.loadMore : undefined}
        onEndReachedThreshold={0.6}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        contentContainerStyle={styles.rows}
        ListHeaderComponent={header}
        ListEmptyComponent={<InPlaceOfRows list={list} empty={empty} />}
        ListFooterComponent={<Footer list={list} />}
        refreshControl={
          refreshable ? (
            <RefreshControl
              refreshing={list.refreshing}
              onRefresh={list.refresh}
              colors={[colors.buttonBackground]}
              tintColor={colors.buttonBackground}
            />
          ) : undefined
        }
      />
      <ScrollTopButton
        shown={farDown}
        onPress={() => flashList.current?.scrollToOffset({ offset: 0, animated: true })}
      />
    </View>
  );
}

type Part<Row> = Pick<Props<Row>, 'list' | 'empty'>;

function InPlaceOfRows<Row>({ list, empty }: Part<Row>) {
  if (list.loading) return <SkeletonLoader type="card" />;
  if (list.failure) return <Retry failure={list.failure} onPress={list.retry} />;
  return empty ?? <PrimaryText style={styles.message}>No data found</PrimaryText>;
}

function Footer<Row>({ list }: Part<Row>) {
  const { buttonBackground } = useThemeColors();
  if (list.loadingMore) return <ActivityIndicator color={buttonBackground} style={styles.more} />;
  if (list.failure && list.rows.length) {
    return <Retry failure={list.failure} onPress={list.retry} />;
  }
  return null;
}

const Retry = ({ failure, onPress }: { failure: string; onPress: () => void }) => (
  <View style={styles.retry}>
    <PrimaryText style={styles.message}>{failure}</PrimaryText>
    <ButtonOpacity label="Try again" onPress={onPress} />
  </View>
);

function ScrollTopButton({ shown, onPress }: { shown: boolean; onPress: () => void }) {
  const { buttonBackground, buttonText } = useThemeColors();
  const moved = { opacity: shown ? 1 : 0, transform: [{ translateY: shown ? 0 : 50 }] };
  return (
    <Animated.View
      style={[styles.top, animated.sliding, moved, { pointerEvents: shown ? 'auto' : 'none' }]}
    >
      <Pressable
        role="button"
        aria-label="Back to top"
        aria-hidden={!shown}
        disabled={!shown}
        onPress={onPress}
        style={[styles.topButton, { backgroundColor: buttonBackground }]}
      >
        <Icon name="arrow-upward" type="MaterialIcons" size={28} color={buttonText} />
      </Pressable>
    </Animated.View>
  );
}

const animated = css.create({
  sliding: { transitionProperty: ['opacity', 'transform'], transitionDuration: 300 },
});

const styles = StyleSheet.create({
  frame: { flex: 1 },
  rows: { paddingHorizontal: 20, paddingTop: 16, paddingBottom: 100 },
  message: { textAlign: 'center', padding: 24 },
  more: { padding: 24 },
  retry: { alignItems: 'center' },
  top: { position: 'absolute', right: 20, bottom: 30 },
  topButton: {
    width: 56,
    height: 56,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
