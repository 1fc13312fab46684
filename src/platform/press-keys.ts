/** For controls with the role of a link. A phone knows what to do. */
export const pressedByEnter = {};

/** For those with the role of a checkbox, radio, switch or tab. */
export const pressedBySpace = {};
