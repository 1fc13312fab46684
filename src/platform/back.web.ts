type Listener = { handler: () => boolean; layer: boolean };

const listeners: Listener[] = [];
let watching = false;

export function onBack(handler: () => boolean, options?: { layer?: boolean }): () => void {
  if (!watching) watchBrowser();
  const listener = { handler, layer: options?.layer ?? false };
  listeners.push(listener);
  return () => {
    const index = listeners.indexOf(listener);
    if (index >= 0) listeners.splice(index, 1);
  };
}

const pressBack = () => [...listeners].reverse().some(({ handler }) => handler());

/** One extra history entry catches the browser's back button; the address never changes. */
function watchBrowser() {
  watching = true;
  let returning = false;
  window.history.pushState(null, '');

  window.addEventListener('popstate', () => {
    if (returning) {
      returning = false;
      return;
    }
    returning = true;
    if (pressBack()) {
      window.history.forward();
      return;
    }
    window.history.back();
    // If the tab has no earlier page, the app stays open, and has to catch the next press too.
    setTimeout(() => window.history.forward(), 300);
  });

  let closing = false;
  const escape = ({ key, repeat }: KeyboardEvent) => {
    const top = listeners[listeners.length - 1];
    if (key !== 'Escape' || repeat || !top?.layer) return;
    closing = true;
    top.handler();
  };
  // The side menu closes when the same key is released: one press must not close both.
  const release = (event: KeyboardEvent) => {
    if (closing && event.key === 'Escape') event.stopPropagation();
    closing = false;
  };
  // In the capture phase: text fields stop the propagation of their key events.
  window.addEventListener('keydown', escape, { capture: true });
  window.addEventListener('keyup', release, { capture: true });
}
