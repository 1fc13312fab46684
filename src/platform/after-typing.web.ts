/**
 * Runs it once the user types in no other field than his `own`: a layer would take the focus, the next
 * letters would be lost unseen, and a blank would press its first button.
 */
export function afterTyping(own: unknown, run: () => void) {
  let timer: ReturnType<typeof setTimeout>;
  function look() {
    const active = document.activeElement;
    if (active === own || !active?.matches('input, textarea')) run();
    else document.addEventListener('focusout', wait, { once: true });
  }
  // The next field gets the focus after this one has lost it.
  function wait() {
    timer = setTimeout(look);
  }
  look();
  return () => {
    clearTimeout(timer);
    document.removeEventListener('focusout', wait);
  };
}
