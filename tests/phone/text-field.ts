type Span = [start: number, end: number];

/**
 * What Android keeps of a text field, whatever React thinks: its text, what is selected, and the word
 * that the keyboard composes. After `ReactEditText.kt` and `AndroidTextInputShadowNode.cpp`.
 */
export class TextField {
  text = '';
  private selected: Span = [0, 0];
  private word: Span | null = null;
  private eventCount = 0;
  private rendered = '';

  /** React has rendered the field. Its text counts only if it is another one than the last time. */
  render({ text = '', mostRecentEventCount = 0 }) {
    // Each change counts twice, first for the renderer's state.
    if (text === this.rendered || mostRecentEventCount < this.eventCount - 1) return;
    this.rendered = text;
    const behind = this.text.length - this.selected[1];
    if (this.replace(mostRecentEventCount, text)) this.place(text.length - behind);
  }

  /** React's text takes the place of what was typed, unless React doesn't know the last key yet. */
  replace(eventCount: number, text: string) {
    if (eventCount < this.eventCount) return false;
    const before = this.text;
    const { word } = this;
    if (word && text.slice(...word) !== before.slice(...word)) this.word = null;
    const [, cursor] = this.selected;
    this.text = text;
    this.place(
      cursor === before.length ? text.length : Math.floor((cursor * text.length) / before.length),
    );
    return true;
  }

  /** A touch ends the word. */
  select(start: number, end: number) {
    this.word = null;
    this.selected = [start, end];
  }

  /** The keyboard writes over its word, or what is selected. Gives the event that React gets. */
  write(written: string, isWord: boolean) {
    const [start, end] = this.word ?? this.selected;
    this.text = this.text.slice(0, start) + written + this.text.slice(end);
    this.place(start + written.length);
    this.word = isWord ? [start, start + written.length] : null;
    this.eventCount += 2;
    return { text: this.text, eventCount: this.eventCount };
  }

  private place(cursor: number) {
    this.selected = [Math.max(0, cursor), Math.max(0, cursor)];
  }
}
