type Span = [start: number, end: number];

/**
 * What Android keeps of a text field, whatever React thinks: its text, what is selected, and the word
 * that the keyboard composes. After `ReactEditText.kt` and `AndroidTextInputShadowNode.cpp`.
 */
export class TextField {
  text = '';
  private selection: Span = [0, 0];
  private word: Span | null = null;
  private eventCount = 0;
  private rendered = '';

  /** React has rendered the field. Its text counts only if it is another one than the last time. */
  render({ text = '', mostRecentEventCount = 0 }) {
    // Each change counts twice, first for the renderer's state.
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
    // `SpannableStringBuilder.replace` keeps it at the same share of the text.
    this.placeCursor(before ? Math.floor((cursor * text.length) / before.length) : text.length);
    return true;
  }

  /** A touch also ends the word. */
  select(start: number, end: number) {
    this.selection = [start, end];
    this.word = null;
  }

  /** The keyboard writes over its word, or over what is selected. Gives the event for React. */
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
