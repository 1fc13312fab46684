import { pinsOf, places } from './places';

/** A place, or an area: a PIN code, a district, a state, or the whole country if nothing is set. */
export type Area = {
  state?: string | null;
  district?: string | null;
  pin?: string | null;
};

const levels = ['state', 'district', 'pin'] as const;

/** Reads the area of a request from the fields in which most operations name it. */
export const areaOf = (asked: {
  uiState?: string;
  uiDistrict?: string;
  pincode?: string;
}): Area => ({
  state: asked.uiState,
  district: asked.uiDistrict,
  pin: asked.pincode,
});

export const pinOf = ({ pin }: Area) => pin || 'Unknown';

/** Whether a place lies in the area. The PIN code "Unknown" stands for places without one. */
export const isWithin = (place: Area, area: Area) =>
  (!area.state || place.state === area.state) &&
  (!area.district || place.district === area.district) &&
  (!area.pin || pinOf(place) === String(area.pin));

/** Where a user works; an empty list stands for the whole country. */
type Grant = { areas: Area[] };

/** Whether a place lies in the area asked for, in India, and where the user works. */
export const isSeenBy =
  ({ areas }: Grant, asked: Area = {}) =>
  (place: Area) =>
    isWithin(place, asked) &&
    Boolean(place.state && places[place.state]) &&
    (!areas.length || areas.some((area) => isWithin(place, area)));

const meet = (one: Area, other: Area) =>
  levels.every((level) => !one[level] || !other[level] || one[level] === other[level]);

/** The areas one level below: states, districts of a state, PIN codes of a district. */
function areasBelow({ state, district, pin }: Area, seen: Area[]): Area[] {
  if (!state) return Object.keys(places).map((name) => ({ state: name }));
  if (!district) return Object.keys(places[state] ?? {}).map((name) => ({ state, district: name }));
  const pins = pin ? [pin] : new Set([...pinsOf(state, district), ...seen.map(pinOf)]);
  return [...pins].map((code) => ({ state, district, pin: code }));
}

/** A figure of a report, taken from the records of one area. */
export type Figure<Item> = (items: Item[]) => unknown;

/** Counts the records that pass the test, which also filters the list behind the figure. */
export const count =
  <Item>(test: (item: Item) => unknown): Figure<Item> =>
  (items) =>
    items.filter(test).length;

export const figuresOf = <Item, Name extends string>(
  items: Item[],
  figures: Record<Name, Figure<Item>>,
) =>
  Object.fromEntries(
    Object.entries<Figure<Item>>(figures).map(([name, figure]) => [name, figure(items)]),
  ) as Record<Name, any>;

/** A row of figures for each area one level below the one asked for, if the user works there. */
export function figuresByArea<Item, Name extends string>(
  user: Grant,
  asked: Area,
  items: Item[],
  placeOf: (item: Item) => Area,
  figures: Record<Name, Figure<Item>>,
) {
  const isSeen = isSeenBy(user, asked);
  const seen = items.filter((item) => isSeen(placeOf(item)));
  return areasBelow(asked, seen.map(placeOf))
    .filter((area) => !user.areas.length || user.areas.some((own) => meet(own, area)))
    .map((area) => ({
      ...area,
      ...figuresOf(
        seen.filter((item) => isWithin(placeOf(item), area)),
        figures,
      ),
    }));
}
