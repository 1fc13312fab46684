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
import { pickAddress, type AddressFields } from './records';

const placeMessages = {
  pin: 'PIN Code is required',
  state: 'State is required',
  district: 'District is required',
};

type PlaceOptions<Data> = {
  /** Whether the address is required. If undefined, a whole postal code requires its places. */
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
    pickAddress<string | null | undefined>(data, fields as AddressFields<never>);
  function read(data: Data, initial: Partial<Data>) {
    const place = placeIn(data);
    const country = attributeOf(place.country, countries);
    const required = isRequired?.(data, initial);
    const before = placeIn(initial);
    // A member abroad may have a foreign postal code in a form that knows only India's rules.
    const untouched = (['pin', 'state', 'district'] as const).every(
      (one) => place[one] === before[one],
    );
    const wanted = required ?? (!untouched && isWholePin(place.pin, country));
    const lacksState = wanted && !place.state && hasStates(country);
    const lacksDistrict = wanted && !place.district && hasDistricts(country, place.state);
    // An unchanged place may have an incomplete PIN. If state or district is missing, all errors
    // show at once.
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

/** Whether a state must be chosen: for some countries the service names none. */
const hasStates = ({ country, isStateRequired }: AddressAttribute) =>
  isStateRequired === 'Y' && !namesNoPlaces(country);

const hasDistricts = ({ country, isDistrictRequired }: AddressAttribute, state?: string | null) =>
  isDistrictRequired === 'Y' && !namesNoPlaces(country, state);

/** `isAddressText` accepts all whitespace, but the service rejects tabs and line breaks. */
const isOneLine = (text: string | null | undefined) =>
  isAddressText(text ?? '') && !/[^\S ]/.test(text ?? '');

const isLongEnough = (text: string | null | undefined) => isFilled(text) && text!.length >= 10;

const characters = `Allowed characters: ${ADDRESS_SIGNS}`;

/** Validation for the line, landmark and post office of a required address in India. */
export function textRules<Data extends object>(fields: AddressFields<Data>) {
  const { line, landmark, po } = fields;
  const rules = [
    {
      field: line,
      test: isLongEnough,
      message: 'Address is required with at least 10 characters',
    },
    { field: line, test: isOneLine, message: characters },
    { field: landmark, test: isFilled, message: 'Landmark is required' },
    { field: landmark, test: isOneLine, message: characters },
    { field: po, test: isFilled, message: 'Postoffice is required' },
  ];
  return rules.filter(({ field }) => field !== undefined) as Rule<Data>[];
}
