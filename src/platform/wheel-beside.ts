/** For the background beside a screen's column. Phones have no wheel. */
export const wheelBeside = {};
