import { extractConfigArrays } from '@/session/config-values';
import { PermissionsMapper } from '@/common/permission-names';
import { useSession } from '@/session/context';
import type { AddressAttribute } from '@/session/records';

/** The rules of addresses in India. */
export const INDIA: AddressAttribute = {
  country: 'INDIA',
  pinLength: '6',
  pinAttributeName: 'PINCODE',
  stateAttributeName: 'STATE',
  districtAttributeName: 'DISTRICT',
  postAttributeName: 'POST OFFICE',
  isPinRequired: 'Y',
};

/** The address rules of a country, as far as the service has told them. */
export function useAddressAttribute(country?: string | null): AddressAttribute {
  const { attributesDetails } = useSession();
  if (country === undefined) return INDIA;
  const name = country || INDIA.country;
  const told = attributesDetails?.find((attribute) => attribute.country === name);
  return told ?? (name === INDIA.country ? INDIA : { country: name });
}

/** The countries that can be chosen in an address. */
export function useCountries(): string[] {
  const { refreshDate } = useSession();
  const others = extractConfigArrays(refreshDate, PermissionsMapper.KX_COUNTRIES);
  return others ? [...new Set([INDIA.country, ...others])] : [];
}

/** Addresses there have no postal code. */
export const hasPin = (country?: string | null) => country !== 'NEPAL';

/** Where postal codes lead to the places of an address. */
export const looksUpPins = ({ isPinRequired, pinLength }: AddressAttribute) =>
  isPinRequired === 'Y' && Number(pinLength) > 0;

export const isWholePin = (pin: string | null | undefined, country: AddressAttribute) =>
  looksUpPins(country) && pin?.length === Number(country.pinLength);
