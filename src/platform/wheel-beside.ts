/** For the ground of a screen, on which its column stands. Phones have no wheel. */
export const wheelBeside = {};
