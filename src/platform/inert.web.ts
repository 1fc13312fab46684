import type { View, ViewProps } from 'react-native';

type Region = { covered: boolean; focused: HTMLElement | null };

const regions = new WeakMap<HTMLElement, Region>();

/**
 * Focus management: what lies under an open layer can't get the focus, nor be read by screen
 * readers. The focus moves into what opens, and back to where it was.
 */
export const inert = (covered: boolean): ViewProps & { ref: (view: View | null) => void } => ({
  ref: (view) => {
    if (view) cover(view as unknown as HTMLElement, covered);
  },
});

function cover(element: HTMLElement, covered: boolean) {
  const before = regions.get(element);
  if (before?.covered === covered) return;
  const focused = element.contains(document.activeElement) ? document.activeElement : null;
  regions.set(element, { covered, focused: focused as HTMLElement | null });
  element.toggleAttribute('inert', covered);
  if (!covered) requestAnimationFrame(() => takeFocus(element, before));
}

function takeFocus(element: HTMLElement, before: Region | undefined) {
  // A field with `autoFocus` may have the focus already.
  if (element.contains(document.activeElement)) return;
  const opened = element.matches('[role=navigation]') ? before && element : dialogIn(element);
  const target = before?.focused ?? opened?.querySelector<HTMLElement>('button, [tabindex="0"]');
  // On a touch screen the focus would open the keyboard.
  if (target?.matches('input, textarea') && matchMedia('(pointer: coarse)').matches) return;
  target?.focus({ preventScroll: true });
}

const dialogIn = (element: HTMLElement) => element.querySelector('[role=dialog]');
