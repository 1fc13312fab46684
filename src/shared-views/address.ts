import { isAddressText } from '@/common/input';
import { isFilled, type Rule } from '@/common/rules';
import type { AddressAttribute } from '@/session/records';

/** One address, whatever its form calls the fields. */
export type Address = {
  line: string | null;
  landmark: string | null;
  pin: string | null;
  state: string | null;
  district: string | null;
  po: string | null;
};

/** The names that a form gives the fields of one address. */
export type AddressFields<Data> = Record<keyof Address, keyof Data>;

export const parts: (keyof Address)[] = ['line', 'landmark', 'pin', 'state', 'district', 'po'];

/** An address, or its messages, out of a form's record. */
export const partsOf = <Value>(record: object, fields: Record<keyof Address, PropertyKey>) =>
  Object.fromEntries(
    parts.map((part) => [part, (record as Record<PropertyKey, Value>)[fields[part]]]),
  ) as Record<keyof Address, Value>;

/** Changes of an address, under the form's names. */
export const namedFor = <Data>(fields: AddressFields<Data>, changes: Partial<Address>) =>
  Object.fromEntries(
    Object.entries(changes).map(([part, value]) => [fields[part as keyof Address], value]),
  ) as Partial<Data>;

/** The rules of addresses in India. */
export const INDIA: AddressAttribute = {
  country: 'INDIA',
  pinLength: '6',
  pinAttributeName: 'PINCODE',
  stateAttributeName: 'STATE',
  districtAttributeName: 'DISTRICT',
  postAttributeName: 'POST OFFICE',
};

const TOO_SHORT = 'Address is required with at least 10 characters';
const CHARACTERS = 'Allowed characters: - _ , . | ` ; : / ( ) + & = \' "';

const isLongEnough = (text: string | null) => !isFilled(text) || text!.length >= 10;

/** On the way to the service a line break or a tab is no blank. */
const isOneLine = (text: string | null) => isAddressText(text ?? '') && !/[^\S ]/.test(text ?? '');

/** Half of a PIN code would stand beside the places of the one before. */
const isWholePin = (pin: unknown) => String(pin ?? '').length >= Number(INDIA.pinLength);

/** What the service wants of an address; the fields need only be filled where `isRequired` says so. */
export function addressRules<Data extends object>(
  fields: AddressFields<Data>,
  isRequired: (data: Data) => boolean,
) {
  const required = (part: keyof Address, message: string, test = isFilled) => ({
    field: fields[part],
    when: isRequired,
    test,
    message,
  });
  return [
    required('line', TOO_SHORT),
    { field: fields.line, test: isLongEnough, message: TOO_SHORT },
    { field: fields.line, test: isOneLine, message: CHARACTERS },
    required('landmark', 'Landmark is required'),
    { field: fields.landmark, test: isOneLine, message: CHARACTERS },
    required('pin', 'PIN Code is required', isWholePin),
    required('state', 'State is required'),
    required('district', 'District is required'),
    required('po', 'Postoffice is required'),
  ] as Rule<Data>[];
}
