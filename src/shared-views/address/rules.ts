import { ADDRESS_SIGNS, isAddressText } from '@/common/input';
import { isFilled, type Rule } from '@/common/rules';
import type { AddressAttribute } from '@/session/records';

import { namesNoPlaces } from '../areas/places';
import {
  attributeOf,
  hasPin,
  isWholePin,
  looksUpPins,
  needsPin,
  type Countries,
} from './countries';
import { partsOf, type AddressFields } from './records';

const placeMessages = {
  pin: 'PIN Code is required',
  state: 'State is required',
  district: 'District is required',
};

type PlaceOptions<Data> = {
  /** Whether the address must be known. Without this rule a whole postal code wants its places. */
  isRequired?: (data: Data, initial: Partial<Data>) => boolean | undefined;
  /** For a form that takes addresses abroad. */
  countries?: Countries;
  messages?: Partial<typeof placeMessages>;
};

/**
 * Validation for the place of an address. An incomplete postal code would be saved with the stale
 * places of the former one. A record without state and district is in no area's list.
 */
export function placeRules<Data extends object>(
  fields: Partial<AddressFields<Data>>,
  { isRequired, countries = null, messages }: PlaceOptions<Data> = {},
) {
  const { pin, state, district } = { ...placeMessages, ...messages };
  const placeIn = (data: Partial<Data>) =>
    partsOf<string | null | undefined>(data, fields as AddressFields<never>);
  function read(data: Data, initial: Partial<Data>) {
    const place = placeIn(data);
    const country = attributeOf(place.country, countries);
    const required = isRequired?.(data, initial);
    const before = placeIn(initial);
    // A member abroad may have a code of his country in a form that knows only India's.
    const untouched = (['pin', 'state', 'district'] as const).every(
      (one) => place[one] === before[one],
    );
    const wanted = required ?? (!untouched && isWholePin(place.pin, country));
    const lacksState = wanted && !place.state && hasStates(country);
    const lacksDistrict = wanted && !place.district && hasDistricts(country, place.state);
    // What is stored passes, unless its places are asked for anyway: then all is told at once.
    const judgesPin = hasPin(country.country) && (!untouched || lacksState || lacksDistrict);
    return { ...place, country, wanted, lacksState, lacksDistrict, judgesPin };
  }
  const refuse = (
    field: keyof Data | undefined,
    message: string,
    isWrong: (place: ReturnType<typeof read>) => unknown,
  ) => ({
    field,
    message,
    test: (_: unknown, data: Data, initial: Partial<Data>) => !isWrong(read(data, initial)),
  });

  const rules = [
    refuse(fields.pin, pin, (at) => at.wanted && needsPin(at.country) && !at.pin),
    refuse(
      fields.pin,
      'PIN Code is incomplete',
      (at) => at.pin && at.judgesPin && looksUpPins(at.country) && !isWholePin(at.pin, at.country),
    ),
    refuse(fields.state, state, (at) => at.lacksState),
    refuse(fields.district, district, (at) => at.lacksDistrict),
  ];
  return rules.filter(({ field }) => field !== undefined) as Rule<Data>[];
}

/** The country has them, as far as anybody can choose: the service may name none. */
const hasStates = ({ country, isStateRequired }: AddressAttribute) =>
  isStateRequired === 'Y' && !namesNoPlaces(country);

const hasDistricts = ({ country, isDistrictRequired }: AddressAttribute, state?: string | null) =>
  isDistrictRequired === 'Y' && !namesNoPlaces(country, state);

const addressMessages = {
  tooShort: 'Address is required with at least 10 characters',
  characters: `Allowed characters: ${ADDRESS_SIGNS}`,
  landmark: 'Landmark is required',
  po: 'Postoffice is required',
};

const isLongEnough = (text: string | null | undefined) => !isFilled(text) || text!.length >= 10;

/** A tab or a line break is whitespace too, but the service rejects it. */
const isOneLine = (text: string | null | undefined) =>
  isAddressText(text ?? '') && !/[^\S ]/.test(text ?? '');

/**
 * Validation for an address in India. Empty fields, and stored texts that nobody has touched, are only
 * refused where `isRequired` says so. A form may have its own messages for the place.
 */
export function addressRules<Data extends object>(
  fields: AddressFields<Data>,
  isRequired: (data: Data) => boolean,
  messages?: Partial<typeof placeMessages>,
) {
  const { tooShort, characters, landmark, po } = addressMessages;
  const text = (
    field: keyof Data | undefined,
    isFine: (text: string | null | undefined) => boolean,
    message: string,
  ) => ({
    field,
    message,
    test: (typed: string | null | undefined, data: Data, initial: Partial<Data>) =>
      isFine(typed) || (!isRequired(data) && typed === initial[field!]),
  });
  const rules = [
    { field: fields.line, when: isRequired, test: isFilled, message: tooShort },
    text(fields.line, isLongEnough, tooShort),
    text(fields.line, isOneLine, characters),
    { field: fields.landmark, when: isRequired, test: isFilled, message: landmark },
    text(fields.landmark, isOneLine, characters),
    { field: fields.po, when: isRequired, test: isFilled, message: po },
  ].filter(({ field }) => field !== undefined) as Rule<Data>[];
  // Another PIN code has reset the places. Where those of the new one didn't come, they would be lost.
  const { pin, state, district } = fields;
  const isLost = (data: Data, initial: Partial<Data>) =>
    (pin && initial[pin] && data[pin] !== initial[pin]) ||
    [state, district].some((place) => place && initial[place] && !data[place]);
  const placeIsRequired = (data: Data, initial: Partial<Data>) =>
    isRequired(data) || (isLost(data, initial) ? undefined : false);
  return [...rules, ...placeRules(fields, { isRequired: placeIsRequired, messages })];
}
