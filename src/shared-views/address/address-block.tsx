import { memo } from 'react';

import { useLookup } from '@/api/use-lookup';
import { deepEqual } from '@/common/form';
import { ADDRESS_SIGNS, addressText, inOneLine, isAddressText } from '@/common/input';
import { showNotice } from '@/common/notice';
import { useLatestCallback } from '@/common/use-latest-callback';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { TextInput } from '@/ui/forms/text-input';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';

import { fetchDistricts, useDistricts, useStates } from '../areas/places';
import { useCascadeAddress, type AddressSelection } from './cascade';
import {
  hasPin,
  INDIA,
  isWholePin,
  needsPin,
  useAddressAttribute,
  useCountries,
} from './countries';
import { PinField } from './pin-field';
import { withoutPlaces, type Address } from './records';
import { usePinChange, type PinOptions } from './use-pin-change';
import { usePinPlaces } from './use-pin-places';

const INVALID = `Allowed characters:
- Letters (A–Z, a–z)
- Numbers (0–9)
- Special: ${ADDRESS_SIGNS}
- Spaces`;

function noteInvalid(text: string) {
  if (!isAddressText(text)) showNotice('Invalid character', INVALID);
}

/** Input sanitizing: what happens to characters that the service doesn't accept. */
const characterRules = {
  /** Kept, but the user is told when he leaves the field. */
  noted: { clean: inOneLine, leave: noteInvalid },
  /** Dropped while typing. */
  cleaned: { clean: addressText, leave: () => {} },
  /** Dropped while typing, and the user is told. */
  refused: {
    clean: (text: string) => {
      noteInvalid(inOneLine(text));
      return addressText(text);
    },
    leave: () => {},
  },
  /** Kept, in forms whose endpoint accepts any text. */
  free: { clean: String, leave: () => {} },
};

const usualTexts = {
  line: 'Complete address',
  landmark: 'Landmark',
  country: 'Country',
  /** If undefined, the labels are the country's own words, such as "PROVINCE". */
  pin: undefined as string | undefined,
  state: undefined as string | undefined,
  district: undefined as string | undefined,
  noState: 'select State',
  noDistrict: 'Select district',
  stateFirst: 'Select state first',
  /** If undefined, the placeholder reads like "Enter Present PINCODE". */
  typePin: undefined as string | undefined,
  typeLandmark: 'Enter landmark',
};

const MISPLACED =
  'The state or district above doesn’t match the PIN code. Clear it, and choose it again.';

export type BlockOptions = Pick<PinOptions, 'keepsPlaces'> & {
  /** Marks the fields as required. */
  required?: boolean;
  invalidCharacters?: keyof typeof characterRules;
  /** Shows the `AddressPlaces` above the address line instead of below. */
  placesFirst?: boolean;
  /** Offers all states and districts until a PIN code has narrowed them. */
  anyPlace?: boolean;
  /** The fields that must be cleared before another name can be chosen. Default: both. */
  clearedFirst?: readonly ('state' | 'district')[];
  /** Country and PIN code can also be cleared, as in a filter. */
  clearable?: boolean;
};

const bothLevels = ['state', 'district'] as const;

type PlacesProps = BlockOptions & {
  /** Tells this address from others in the form: "Permanent", "Present". */
  kind: string;
  address: Omit<Address, 'line'>;
  errors?: Partial<Record<keyof Address, string>>;
  onChange: (changes: Partial<Address>) => void;
  /** Can't be changed here. */
  locked?: boolean;
  /** Locks state, district and post office. Default: the same as `locked`. */
  placesLocked?: boolean;
  /** Another address: choosing its state also fills in its district and post office, if offered. */
  like?: Partial<AddressSelection>;
  texts?: Partial<typeof usualTexts>;
};

type Props = PlacesProps & { address: Address };

/** One address. Its postal code decides which states, districts and post offices are offered. */
export function AddressBlock({ onChange, ...props }: Props) {
  const { placesFirst, address } = props;
  const known = (part: string) => part in address;

  const block = {
    ...props,
    onChange: (changes: Partial<Address>) =>
      onChange(Object.fromEntries(Object.entries(changes).filter(([part]) => known(part)))),
  };
  const lines = <Lines {...block} />;
  return (
    <>
      {!placesFirst && lines}
      <AddressPlaces {...block} />
      {placesFirst && lines}
    </>
  );
}

/** An address without its lines: country, postal code, state, district and post office. */
export function AddressPlaces({ onChange, like, ...props }: PlacesProps) {
  const { line: _, landmark: __, ...address } = props.address as Address;
  const places = {
    ...props,
    address,
    onChange: useLatestCallback(onChange),
    like: like && { state: like.state, district: like.district, po: like.po },
  };
  return (
    <>
      {'country' in address && <Country {...places} />}
      <Places {...places} />
    </>
  );
}

function Country(props: PlacesProps) {
  const { address, errors = {}, onChange, required, locked, clearable, texts } = props;
  const choose = (country: string) => onChange({ country, pin: '', ...withoutPlaces(address) });
  return (
    <ChoiceField
      label={(texts?.country ?? usualTexts.country) + (required ? '*' : '')}
      title="Select country"
      prompt="(Select country)"
      {...useCountries(required)}
      value={address.country || INDIA.country}
      onChoose={choose}
      onClear={clearable ? () => choose(INDIA.country) : undefined}
      error={errors.country}
      locked={locked}
      optional
    />
  );
}

/**
 * Memoized, because typing in the address lines must not re-render it: the forms are long, and
 * phones are slow.
 */
const Places = memo(function Places(props: PlacesProps) {
  const { kind, address, errors = {}, onChange, like, anyPlace, keepsPlaces } = props;
  const { locked = false, placesLocked = locked, clearedFirst = bothLevels, clearable } = props;
  const { pin, state, district, po } = address;
  const texts = { ...usualTexts, ...props.texts };
  const star = props.required ? '*' : '';
  const country = useAddressAttribute(address.country);
  const pinName = country.pinAttributeName ?? 'PIN code';

  const found = usePinPlaces(address, onChange, { country, idle: placesLocked });
  const changesWith = usePinChange(address, found, onChange, { country, keepsPlaces });
  const { states, districts, pos, ...implied } = useCascadeAddress(found.places, address);
  // A stored district may have another name by now, or belong to another code.
  const isMisplaced = found.places && !districts.includes(district ?? '');
  const emptyText = (names: string[]) => (isMisplaced && !names.length ? MISPLACED : undefined);
  const isAbroad = country.country !== INDIA.country;
  const all = { country: country.country, enabled: false };
  const allStates = rowsFrom<string>(useStates(all));
  const allDistricts = rowsFrom<string>(useDistricts(state, all));
  const takesAll = (names: string[]) => !names.length && (isAbroad || anyPlace);

  // A state's only district is filled in, as it is after a PIN code.
  const named = useLookup(fetchDistricts, (names, of) => {
    if (of === state && !district && names.length === 1) onChange({ district: names[0] });
  });
  useBlockSubmit(named.busy);

  function chooseState(chosen: string) {
    const isHalf = pin && !isAbroad && !isWholePin(pin, country);
    onChange({ ...implied.selectState(chosen, like), ...(isHalf && { pin: '' }) });
    if (takesAll(states) && !isAbroad) named.run(chosen, { silent: true });
  }

  return (
    <>
      {hasPin(country.country) && (
        <PinField
          label={(texts.pin ?? pinName) + (needsPin(country) ? star : '')}
          placeholder={texts.typePin ?? `Enter ${kind} ${pinName}`}
          pin={pin}
          onChange={(typed) => onChange(changesWith(typed))}
          onClear={clearable ? () => onChange({ pin: '' }) : undefined}
          places={found}
          country={country}
          error={errors.pin}
          readOnly={locked}
        />
      )}
      <ChoiceField
        label={(texts.state ?? country.stateAttributeName ?? 'State') + star}
        title="Select state"
        prompt={texts.noState}
        {...(takesAll(states) ? allStates : { rows: states })}
        value={state}
        onChoose={chooseState}
        onClear={() => onChange(withoutPlaces(address))}
        clearedFirst={clearedFirst.includes('state')}
        error={errors.state}
        locked={placesLocked}
      />
      <ChoiceField
        label={(texts.district ?? country.districtAttributeName ?? 'District') + star}
        title="Select district"
        prompt={state ? texts.noDistrict : texts.stateFirst}
        {...(takesAll(districts)
          ? allDistricts
          : { rows: districts, emptyText: emptyText(districts) })}
        value={district}
        onChoose={(chosen) =>
          onChange({ district: chosen, ...implied.selectDistrict(state ?? '', chosen, like) })
        }
        onClear={() => onChange({ ...withoutPlaces(address), state })}
        clearedFirst={clearedFirst.includes('district')}
        error={errors.district}
        disabled={!state}
        locked={placesLocked}
      />
      {'po' in address && (
        <ChoiceField
          label={`Post Office${star}`}
          title="Select post office"
          prompt={district ? '(Select a post office)' : 'Select district first'}
          rows={pos}
          value={po}
          onChoose={(chosen) => onChange({ po: chosen })}
          onClear={() => onChange({ po: '' })}
          clearedFirst
          error={errors.po}
          disabled={!district}
          locked={placesLocked}
          emptyText={emptyText(pos)}
        />
      )}
    </>
  );
}, deepEqual);

function Lines(props: Props) {
  const { address, errors = {}, onChange, locked, invalidCharacters = 'noted' } = props;
  const texts = { ...usualTexts, ...props.texts };
  const star = props.required ? '*' : '';
  const { clean, leave } = characterRules[invalidCharacters];

  const line = (part: 'line' | 'landmark') => ({
    multiline: true,
    autoCapitalize: 'characters' as const,
    textContentType: 'fullStreetAddress' as const,
    // The service accepts no line breaks.
    blurOnSubmit: true,
    value: address[part] ?? '',
    clean,
    onChangeText: (text: string) => onChange({ [part]: text }),
    onBlur: () => leave(address[part] ?? ''),
    error: errors[part],
    readOnly: locked,
  });

  return (
    <>
      <TextInput label={texts.line + star} placeholder="Add complete address" {...line('line')} />
      {'landmark' in address && (
        <TextInput
          label={texts.landmark + star}
          placeholder={texts.typeLandmark}
          {...line('landmark')}
        />
      )}
    </>
  );
}
