import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { ButtonOpacity } from '@/ui/buttons';
import { Row } from '@/ui/forms/choice';
import { Dialog } from '@/ui/layers/dialog';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

import { PAGE_SIZES, type Pager } from './use-page-cache';

const BUTTON = 44;

type Props = { pager: Pager; onSize: (size: number) => void };

/** Buttons that lead through the pages of a list, and a choice of the page size. */
export function PaginationWithPageSize({ pager, onSize }: Props) {
  const { page, size, hasNext, goTo, goNext } = pager;
  const [isChoosing, setChoosing] = useState(false);
  const close = () => setChoosing(false);
  return (
    <View style={styles.bar}>
      <PagerButton title="‹ Prev" disabled={page === 1} onPress={() => goTo(page - 1)} />
      <PageButtons pager={pager} />
      {hasNext ? <PagerButton title="Next ›" onPress={goNext} /> : <View style={styles.noNext} />}
      <PagerButton title={`${size} / page ▾`} onPress={() => setChoosing(true)} />
      <Dialog open={isChoosing} onClose={close} label="Rows per page">
        {PAGE_SIZES.map((one) => (
          <Row
            key={one}
            title={String(one)}
            chosen={one === size}
            onPress={() => {
              close();
              if (one !== size) onSize(one);
            }}
          />
        ))}
        <ButtonOpacity label="Cancel" onPress={close} />
      </Dialog>
    </View>
  );
}

type ButtonProps = { title: string; disabled?: boolean; onPress: () => void };

function PagerButton({ title, disabled, onPress }: ButtonProps) {
  const { disabledButton, secondaryView, secondaryText, titleText } = useThemeColors();
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={onPress}
      style={[styles.button, { backgroundColor: disabled ? disabledButton : secondaryView }]}
    >
      <PrimaryText style={[styles.text, { color: disabled ? secondaryText : titleText }]}>
        {title}
      </PrimaryText>
    </Pressable>
  );
}

/** A button for each loaded page. The row scrolls to keep the current one in the middle. */
function PageButtons({ pager: { page, pages, goTo } }: { pager: Pager }) {
  const { buttonBackground, primaryBackground, titleText } = useThemeColors();
  const row = useRef<ScrollView>(null);
  const [width, setWidth] = useState(0);
  useEffect(() => {
    const middle = BUTTON * (page - 0.5) - width / 2;
    const frame = requestAnimationFrame(() => row.current?.scrollTo({ x: Math.max(0, middle) }));
    return () => cancelAnimationFrame(frame);
  }, [page, pages, width]);

  return (
    <ScrollView
      ref={row}
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={styles.pages}
    >
      {Array.from({ length: pages }, (_, index) => index + 1).map((number) => {
        const isShown = number === page;
        return (
          <Pressable
            key={number}
            role="button"
            aria-label={`Page ${number}`}
            aria-current={isShown ? 'page' : undefined}
            onPress={() => goTo(number)}
            style={styles.page}
          >
            <View style={[styles.number, isShown && { backgroundColor: buttonBackground }]}>
              <PrimaryText
                style={[styles.text, { color: isShown ? primaryBackground : titleText }]}
              >
                {number}
              </PrimaryText>
            </View>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 20,
    paddingVertical: 8,
  },
  button: { minHeight: 44, justifyContent: 'center', borderRadius: 8, paddingHorizontal: 10 },
  noNext: { width: 60 },
  text: { fontSize: 14 },
  pages: { flex: 1 },
  page: { width: BUTTON, height: 44, alignItems: 'center', justifyContent: 'center' },
  number: {
    minWidth: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
  },
});
