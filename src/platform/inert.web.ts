import type { View, ViewProps } from 'react-native';

type Region = {
  covered: boolean;
  focused: HTMLElement | null;
  /** The name of the focused control, the text of its card, and the card's position. */
  onCard?: { name: string; text: string; top: number };
};

const regions = new WeakMap<HTMLElement, Region>();

/**
 * Focus management: what lies under an open layer can't get the focus, nor be read by screen
 * readers. The focus moves into a layer that opens, and back when it closes.
 */
export const inert = (covered: boolean): ViewProps & { ref: (view: View | null) => void } => ({
  ref: (view) => {
    if (view) cover(view as unknown as HTMLElement, covered);
  },
});

function cover(element: HTMLElement, covered: boolean) {
  const before = regions.get(element);
  if (before?.covered === covered) return;
  const focused = element.contains(document.activeElement)
    ? (document.activeElement as HTMLElement)
    : null;
  const card = focused?.closest(CARD);
  const onCard = card
    ? { name: nameOf(focused!), text: card.textContent, top: topOf(card) }
    : undefined;
  regions.set(element, { covered, focused, onCard });
  element.toggleAttribute('inert', covered);
  if (!covered) requestAnimationFrame(() => takeFocus(element, before));
}

function takeFocus(element: HTMLElement, before: Region | undefined) {
  // A field with `autoFocus` may have the focus already.
  if (element.contains(document.activeElement)) return;
  const opened = element.matches('[role=navigation]') ? before && element : dialogIn(element);
  const target =
    (before && focusedIn(element, before)) ?? opened?.querySelector<HTMLElement>(FOCUSABLE);
  // On a touch screen the focus would open the keyboard.
  if (target?.matches('input, textarea') && matchMedia('(pointer: coarse)').matches) return;
  target?.focus({ preventScroll: true });
}

/**
 * What gets the focus back: the control that had it. If the list has recycled its rows, as after a
 * removal, that control may be on another member's card: then the same button of the card that is
 * now in the old place.
 */
function focusedIn(region: HTMLElement, { focused, onCard }: Region) {
  const stands = region.contains(focused) && focused?.closest(CARD)?.textContent === onCard?.text;
  if (!onCard || stands) return focused;
  const away = (card: Element) => Math.abs(topOf(card) - onCard.top);
  const [card] = [...region.querySelectorAll(CARD)]
    .filter((one) => one.checkVisibility())
    .sort((one, other) => away(one) - away(other));
  if (!card || card.contains(focused)) return focused;
  const buttons = [...card.querySelectorAll<HTMLElement>(FOCUSABLE)];
  return buttons.find((one) => nameOf(one) === onCard.name) ?? buttons[0];
}

const CARD = '[role=article]';
const FOCUSABLE = 'button, [tabindex="0"]';

const nameOf = (element: Element) => element.getAttribute('aria-label') ?? element.textContent;
const topOf = (element: Element) => element.getBoundingClientRect().top;

const dialogIn = (element: HTMLElement) => element.querySelector('[role=dialog]');
