import { extractConfigArrays } from '@/session/config-values';
import { PermissionsMapper } from '@/common/permission-names';
import { useSession } from '@/session/context';
import type { AddressAttribute } from '@/session/records';
import { retryStartUpData, useStartUpData } from '@/session/start-up-data';

export const INDIA: AddressAttribute = {
  country: 'INDIA',
  pinLength: '6',
  pinAttributeName: 'PINCODE',
  stateAttributeName: 'STATE',
  districtAttributeName: 'DISTRICT',
  postAttributeName: 'POST OFFICE',
  isPinRequired: 'Y',
  isStateRequired: 'Y',
  isDistrictRequired: 'Y',
};

/** The address rules of all countries; null until the service has sent them. */
export type Countries = readonly AddressAttribute[] | null;

/** The rules of one country. For a form without a country field they are India's. */
export function attributeOf(country: string | null | undefined, countries: Countries) {
  if (country === undefined) return INDIA;
  const name = country || INDIA.country;
  const known = countries?.find((attribute) => attribute.country === name);
  return known ?? (name === INDIA.country ? INDIA : { country: name });
}

export const useAddressAttribute = (country?: string | null): AddressAttribute =>
  attributeOf(country, useSession().attributesDetails);

/**
 * The countries that can be chosen in an address, as rows of a field. For a required address they
 * wait for the address rules: without these, an address abroad would pass without its places.
 * India's rules are built in.
 */
export function useCountries(isRequired = false) {
  const { refreshDate, attributesDetails } = useSession();
  const { failure } = useStartUpData(isRequired ? ['addressRules'] : []);
  if (isRequired && !attributesDetails) {
    return failure ? { rows: [], failure, onOpen: retryStartUpData } : { rows: undefined };
  }
  const others = extractConfigArrays(refreshDate, PermissionsMapper.KX_COUNTRIES);
  return { rows: others ? [...new Set([INDIA.country, ...others])] : [] };
}

/** Addresses in Nepal have no postal code. */
export const hasPin = (country?: string | null) => country !== 'NEPAL';

/** Whether a required address in this country must have its postal code. */
export const needsPin = ({ country, isPinRequired }: AddressAttribute) =>
  hasPin(country) && isPinRequired !== 'N';

/** Whether the service can look up the places of this country's postal codes. */
export const looksUpPins = ({ isPinRequired, pinLength }: AddressAttribute) =>
  isPinRequired === 'Y' && Number(pinLength) > 0;

export const isWholePin = (pin: string | null | undefined, country: AddressAttribute) =>
  looksUpPins(country) && pin?.length === Number(country.pinLength);
