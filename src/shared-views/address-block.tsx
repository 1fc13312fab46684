import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { Keyboard } from 'react-native';

import { getData } from '@/api/client';
import { reportFailure } from '@/api/failures';
import { URLS } from '@/api/urls';
import { digits, isAddressText } from '@/common/input';
import { showNotice } from '@/common/notice';
import {
  fillEmptyLevels,
  useCascadeAddress,
  useDebouncedPincode,
  type AddressSelection,
  type PincodeLookup,
} from '@/common/places';
import type { AddressAttribute } from '@/session/records';
import { ChoiceField } from '@/ui/forms/choice';
import { useHoldStep } from '@/ui/forms/step-form';
import { TextInput } from '@/ui/forms/text-input';

import { INDIA, type Address } from './address';

type Props = {
  /** Tells this address from others in the form: "Permanent", "Present". */
  kind: string;
  address: Address;
  errors: Partial<Record<keyof Address, string>>;
  onChange: (changes: Partial<Address>) => void;
  /** The address rules of its country. */
  country?: AddressAttribute;
  /** Marks the fields as required. */
  required?: boolean;
  /** Follows another address and can't be changed here. */
  copied?: boolean;
  /** Where the same state is chosen as in this address, its district and post office are proposed. */
  like?: AddressSelection;
  texts?: Partial<typeof usualTexts>;
};

const usualTexts = { line: 'Complete address', stateFirst: 'Select state first' };

/** One address: its PIN code is looked up and offers state, district and post office. */
export function AddressBlock(props: Props) {
  const { kind, address, errors, onChange, country = INDIA, copied = false, like } = props;
  const { line, landmark, pin, state, district, po } = address;
  const { places, looking, nowhere } = usePlaces(props);
  const { states, districts, pos, ...implied } = useCascadeAddress(places, { state, district });
  const texts = { ...usualTexts, ...props.texts };
  const star = props.required ? '*' : '';
  const pinName = country.pinAttributeName;
  const pinLength = Number(country.pinLength) || undefined;

  return (
    <>
      <AddressLine
        label={texts.line + star}
        placeholder="Add complete address"
        value={line}
        onChange={(text) => onChange({ line: text })}
        error={errors.line}
        readOnly={copied}
      />
      <AddressLine
        label={`Landmark${star}`}
        placeholder="Enter landmark"
        value={landmark}
        onChange={(text) => onChange({ landmark: text })}
        error={errors.landmark}
        readOnly={copied}
      />
      <TextInput
        label={pinName + star}
        placeholder={`Enter ${kind} ${pinName}`}
        keyboardType="number-pad"
        textContentType="postalCode"
        value={pin ?? ''}
        onChangeText={(text) => onChange({ pin: digits(text, pinLength) })}
        error={errors.pin || (nowhere ? `No place has this ${pinName}` : null)}
        busy={looking}
        readOnly={copied}
      />
      <ChoiceField
        label={country.stateAttributeName + star}
        title="Select state"
        prompt="select State"
        rows={states}
        value={state}
        onChoose={(chosen) => onChange(implied.selectState(chosen, like))}
        onClear={() => onChange({ state: '' })}
        error={errors.state}
        disabled={copied}
      />
      <ChoiceField
        label={country.districtAttributeName + star}
        title="Select district"
        prompt={state ? 'Select district' : texts.stateFirst}
        rows={districts}
        value={district}
        onChoose={(chosen) =>
          onChange({ district: chosen, ...implied.selectDistrict(state ?? '', chosen, like) })
        }
        onClear={() => onChange({ district: '', po: '' })}
        error={errors.district}
        disabled={copied || !state}
      />
      <ChoiceField
        label={`Post Office${star}`}
        title="Select post office"
        prompt={district ? '(Select a post office)' : 'Select district first'}
        rows={pos}
        value={po}
        onChoose={(chosen) => onChange({ po: chosen })}
        onClear={() => onChange({ po: '' })}
        error={errors.po}
        disabled={copied || !district}
      />
    </>
  );
}

type LineProps = {
  label: string;
  placeholder: string;
  value: string | null;
  onChange: (text: string) => void;
  error?: string;
  readOnly: boolean;
};

const INVALID = `Allowed characters:
- Letters (A–Z, a–z)
- Numbers (0–9)
- Special: - _ , . | \` ; : / ( ) + & = ' "
- Spaces`;

/** A free line of an address. Enter leaves it, since the service takes no line breaks. */
function AddressLine({ value, onChange, ...input }: LineProps) {
  return (
    <TextInput
      {...input}
      multiline
      autoCapitalize="characters"
      textContentType="fullStreetAddress"
      blurOnSubmit
      onSubmitEditing={Keyboard.dismiss}
      value={value ?? ''}
      onChangeText={onChange}
      onBlur={() => {
        if (!isAddressText(value ?? '')) showNotice('Invalid character', INVALID);
      }}
    />
  );
}

type Found = { pin: string; typed: boolean; places: PincodeLookup | undefined };

/** Looks the PIN code up and fills in the names that follow from it. */
function usePlaces({ address, onChange, country = INDIA, copied = false }: Props) {
  const { pin } = address;
  const [storedPin] = useState(pin);
  const [found, setFound] = useState<Found | null>(null);
  /** The typed PIN whose names are on their way. */
  const [awaited, setAwaited] = useState<string | null>(null);
  const looking = awaited !== null && awaited === pin && !copied;
  useHoldStep(looking);

  async function lookUp(asked: string, isInitial: boolean, signal: AbortSignal) {
    const typed = !isInitial || asked !== storedPin;
    if (typed) setAwaited(asked);
    try {
      const places = await placesOf(country.country, asked, signal);
      if (signal.aborted) return;
      setFound({ pin: asked, typed, places });
    } catch (error) {
      reportFailure(error);
    }
    if (!signal.aborted) setAwaited(null);
  }

  function forget() {
    setFound(null);
    onChange({ state: '', district: '' });
  }

  useDebouncedPincode({
    pin,
    attribute: country,
    skipApi: copied,
    handlePinChange: lookUp,
    clearPinData: forget,
  });

  // A stored address keeps its names; a typed PIN replaces them all.
  const fill = useEffectEvent(({ places, typed }: Found) => {
    const names = fillEmptyLevels(places, typed ? {} : address);
    const changes = Object.entries(names).filter(
      ([level, name]) => (name ?? '') !== (address[level as keyof Address] ?? ''),
    );
    if (changes.length) onChange(Object.fromEntries(changes));
  });
  // Before anything can be pressed: the step is no longer held.
  useLayoutEffect(() => {
    if (found) fill(found);
  }, [found]);

  // Left before its places came, a typed PIN must not keep those of the former one.
  const leave = useEffectEvent(() => {
    if (looking) onChange({ state: '', district: '', po: '' });
  });
  useEffect(() => () => leave(), []);

  return { places: found?.places, looking, nowhere: found?.pin === pin && !found?.places };
}

const placesOf = (country: string, pin: string, signal: AbortSignal) =>
  country === 'INDIA'
    ? getData<PincodeLookup | undefined>(URLS.getPincodeModifiedDetails, {
        path: { pincode: pin },
        signal,
      })
    : getData<PincodeLookup | undefined>(URLS.fetchForeignPostalDetails, {
        query: { country, postCode: pin },
        signal,
      });
