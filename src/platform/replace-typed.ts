/** On phones the cursor stays where it is when a field's text is changed. */
export const replaceTyped = (_event: object, _text: string) => {};
