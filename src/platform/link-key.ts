/** For controls with the role of a link. A phone knows what to do. */
export const pressedByEnter = {};
