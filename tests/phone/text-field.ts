type Span = [start: number, end: number];

/**
 * What Android keeps of a text field, whatever React thinks: its text, what is selected, and the word
 * that the keyboard is composing. After `ReactEditText.kt` and `AndroidTextInputShadowNode.cpp`.
 */
export class TextField {
  text = '';
  selection: Span = [0, 0];
  private composing: Span | null = null;
  private eventCount = 0;
  private rendered = '';

  /** React has rendered the field. Its text counts only if it is another one than the last time. */
  render(text = '', eventCount = 0) {
    // Each change counts twice, first for the renderer's state.
    if (text === this.rendered || eventCount < this.eventCount - 1) return;
    this.rendered = text;
    const behind = this.text.length - this.selection[1];
    if (this.setText(eventCount, text)) this.select(text.length - behind);
  }

  /** React's text replaces what is typed, unless it is older than the last key. */
  setText(eventCount: number, text: string) {
    if (eventCount < this.eventCount) return false;
    const before = this.text;
    const word = this.composing;
    if (word && text.slice(...word) !== before.slice(...word)) this.composing = null;
    const placed = (place: number) =>
      place === before.length ? text.length : Math.floor((place * text.length) / before.length);
    this.selection = [placed(this.selection[0]), placed(this.selection[1])];
    this.text = text;
    return true;
  }

  select(start: number, end = start) {
    this.selection = [Math.max(0, start), Math.max(0, end)];
  }

  /** The keyboard writes in place of the word that it composes, or of what is selected. */
  write(written: string, composes: boolean) {
    const [start, end] = this.composing ?? this.selection;
    this.text = this.text.slice(0, start) + written + this.text.slice(end);
    this.select(start + written.length);
    this.composing = composes ? [start, start + written.length] : null;
    this.eventCount += 2;
    return { text: this.text, eventCount: this.eventCount };
  }

  /** A touch ends the word. */
  touch(selected: Span) {
    this.composing = null;
    this.selection = selected;
  }
}
