/** For controls with the role of a link. On phones they need no help. */
export const pressedByEnter = {};

/** For controls with the role of a checkbox, radio, switch or tab. */
export const pressedBySpace = {};
