type Span = [start: number, end: number];

/**
 * What Android keeps of a text field, whatever React thinks: its text, the selection, and the word
 * that the keyboard composes. As in `ReactEditText.kt` and `AndroidTextInputShadowNode.cpp`.
 */
export class TextField {
  text = '';
  private selection: Span = [0, 0];
  private word: Span | null = null;
  private eventCount = 0;
  private rendered = '';

  /** React has rendered the field. Its text counts only if it isn't the one rendered before. */
  render({ text = '', mostRecentEventCount = 0 }) {
    // Android counts each change twice, first for the renderer's state.
    if (text === this.rendered || mostRecentEventCount < this.eventCount - 1) return;
    this.rendered = text;
    const behind = this.text.length - this.selection[1];
    if (this.setText(mostRecentEventCount, text)) this.placeCursor(text.length - behind);
  }

  /** React's text takes the place of what was typed, unless React doesn't know the last key yet. */
  setText(eventCount: number, text: string) {
    if (eventCount < this.eventCount) return false;
    const { text: before, word } = this;
    const [, cursor] = this.selection;
    this.text = text;
    if (word && text.slice(...word) !== before.slice(...word)) this.word = null;
    // `SpannableStringBuilder.replace` keeps the cursor at the same share of the text.
    this.placeCursor(before ? Math.floor((cursor * text.length) / before.length) : text.length);
    return true;
  }

  /** Selects text, as a touch does, which also ends the composed word. */
  select(start: number, end: number) {
    this.selection = [start, end];
    this.word = null;
  }

  /** The keyboard replaces its word, or else what is selected. Gives the event for React. */
  write(written: string, isWord: boolean) {
    const [start, end] = this.word ?? this.selection;
    this.text = this.text.slice(0, start) + written + this.text.slice(end);
    this.placeCursor(start + written.length);
    this.word = isWord ? [start, start + written.length] : null;
    this.eventCount += 2;
    return { text: this.text, eventCount: this.eventCount };
  }

  private placeCursor(at: number) {
    this.selection = [Math.max(0, at), Math.max(0, at)];
  }
}
