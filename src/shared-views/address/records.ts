import { ADDRESS_SIGNS, isAddressText } from '@/common/input';
import { isFilled, type Rule } from '@/common/rules';

import { INDIA } from './countries';

/** One address, whatever its form calls the fields. A part that the form lacks isn't asked for. */
export type Address = {
  line: string | null;
  landmark?: string | null;
  /** Left out of forms that take addresses in India only. */
  country?: string | null;
  pin: string | null;
  state: string | null;
  district: string | null;
  po?: string | null;
};

/** The names that a form gives the fields of one address. */
export type AddressFields<Data> = { [Part in keyof Address]: keyof Data };

/** An address, or its messages, out of a form's record. */
export const partsOf = <Value>(record: object, fields: AddressFields<never>) =>
  Object.fromEntries(
    Object.entries(fields).map(([part, field]) => [
      part,
      (record as Record<PropertyKey, Value>)[field],
    ]),
  ) as { [Part in keyof Address]: Value };

/** Changes of an address, under the form's names. */
export const namedFor = <Data>(fields: AddressFields<Data>, changes: Partial<Address>) =>
  Object.fromEntries(
    Object.entries(changes).map(([part, value]) => [fields[part as keyof Address], value]),
  ) as Partial<Data>;

/** What an address loses with its postal code. */
export const withoutPlaces = (address: Partial<Address>): Partial<Address> =>
  Object.fromEntries(
    (['state', 'district', 'po'] as const)
      .filter((part) => part in address)
      .map((part) => [part, '']),
  );

const addressMessages = {
  tooShort: 'Address is required with at least 10 characters',
  characters: `Allowed characters: ${ADDRESS_SIGNS}`,
  landmark: 'Landmark is required',
  pin: 'PIN Code is required',
  state: 'State is required',
  district: 'District is required',
  po: 'Postoffice is required',
};

const isLongEnough = (text: string | null | undefined) => !isFilled(text) || text!.length >= 10;

/** On the way to the service a line break or a tab is no blank. */
const isOneLine = (text: string | null | undefined) =>
  isAddressText(text ?? '') && !/[^\S ]/.test(text ?? '');

/** Half of a PIN code would stand beside the places of the one before. */
const isWholePin = (pin: unknown) => String(pin ?? '').length >= Number(INDIA.pinLength);

/**
 * What the service wants of an address in India; the fields need only be filled where `isRequired`
 * says so. A form may have messages of its own.
 */
export function addressRules<Data extends object>(
  fields: AddressFields<Data>,
  isRequired: (data: Data) => boolean,
  messages: Partial<typeof addressMessages> = {},
) {
  const { tooShort, characters, ...missing } = { ...addressMessages, ...messages };
  const rules = [
    { field: fields.line, when: isRequired, test: isFilled, message: tooShort },
    { field: fields.line, test: isLongEnough, message: tooShort },
    { field: fields.line, test: isOneLine, message: characters },
    { field: fields.landmark, test: isOneLine, message: characters },
    ...(Object.keys(missing) as (keyof typeof missing)[]).map((part) => ({
      field: fields[part],
      when: isRequired,
      test: part === 'pin' ? isWholePin : isFilled,
      message: missing[part],
    })),
  ];
  return rules.filter(({ field }) => field !== undefined) as Rule<Data>[];
}
