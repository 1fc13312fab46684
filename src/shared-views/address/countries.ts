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

/** The address rules of all countries, as far as the service has told them. */
export type Countries = readonly AddressAttribute[] | null;

/** Those of one country; a form without a choice of countries takes India's. */
export function attributeOf(country: string | null | undefined, countries: Countries) {
  if (country === undefined) return INDIA;
  const name = country || INDIA.country;
  const known = countries?.find((attribute) => attribute.country === name);
  return known ?? (name === INDIA.country ? INDIA : { country: name });
}

export const useAddressAttribute = (country?: string | null): AddressAttribute =>
  attributeOf(country, useSession().attributesDetails);

/**
 * The countries that can be chosen in an address, as rows of a field. Where the address is required they
 * wait for the rules: without them one abroad would pass without its places. India's are built in.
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

/** Addresses there have no postal code. */
export const hasPin = (country?: string | null) => country !== 'NEPAL';

/** An address there isn't known without its postal code. */
export const needsPin = ({ country, isPinRequired }: AddressAttribute) =>
  hasPin(country) && isPinRequired !== 'N';

/** Where postal codes lead to the places of an address. */
export const looksUpPins = ({ isPinRequired, pinLength }: AddressAttribute) =>
  isPinRequired === 'Y' && Number(pinLength) > 0;

export const isWholePin = (pin: string | null | undefined, country: AddressAttribute) =>
  looksUpPins(country) && pin?.length === Number(country.pinLength);
