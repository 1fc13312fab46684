/**
 * One address, independent of its form's field names. Fields that the form lacks aren't rendered.
 */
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

/** Picks an address, or its error messages, from a form's record. */
export const pickAddress = <Value>(record: object, fields: AddressFields<never>) =>
  Object.fromEntries(
    Object.entries(fields).map(([part, field]) => [
      part,
      (record as Record<PropertyKey, Value>)[field],
    ]),
  ) as { [Part in keyof Address]: Value };

/** Changes of an address, under the form's field names. */
export const toFormFields = <Data>(fields: AddressFields<Data>, changes: Partial<Address>) =>
  Object.fromEntries(
    Object.entries(changes).map(([part, value]) => [fields[part as keyof Address], value]),
  ) as Partial<Data>;

/** The parts of an address that follow from its postal code. */
export const placesOf = (address: Partial<Address>): Partial<Address> =>
  Object.fromEntries(
    (['state', 'district', 'po'] as const)
      .filter((part) => part in address)
      .map((part) => [part, address[part]]),
  );

/** The parts of an address that follow from its postal code, emptied. */
export const withoutPlaces = (address: Partial<Address>): Partial<Address> =>
  Object.fromEntries(Object.keys(placesOf(address)).map((part) => [part, '']));
