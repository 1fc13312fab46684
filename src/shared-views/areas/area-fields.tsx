import { useEffectEvent, useLayoutEffect, useState } from 'react';

import { useLookup } from '@/api/use-lookup';
import { deepEqual } from '@/common/form';
import { useSession } from '@/session/context';
import type { AreaScope } from '@/session/permissions';
import { ChoiceField } from '@/ui/forms/choice';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';

import { keepKnown, useCascadeAddress, type PincodeLookup } from '../address/cascade';
import { PinField } from '../address/pin-field';
import { usePinPlaces } from '../address/use-pin-places';
import { fetchDistricts } from './places';
import { districtsGranted, pickDefaultDistrict, type Area, type DefaultDistrict } from './records';
import { useAreaChoice } from './use-area-choice';

const usualTexts = {
  state: 'State',
  noState: '(Select state)',
  district: 'District',
  noDistrict: '(Select district)',
  stateFirst: '(Select a state first)',
  pin: 'Pincode',
  noPin: '(Select pincode)',
  districtFirst: '(Select a district first)',
  typePin: 'Enter a PIN code',
  searchPin: 'Search pincode',
};

type Props = {
  area: Area;
  /** Takes the whole area: a change empties the levels below. */
  onChange: (area: Area) => void;
  /** The area in which the user may use the page; without it all of India can be chosen. */
  grant?: AreaScope;
  /** Which district is filled in with a state. Without it the user chooses one, or none. */
  defaultDistrict?: DefaultDistrict;
  /** A PIN code is chosen below the district, or typed and looked up. */
  pin?: 'picked' | 'typed';
  /** More rows below the PIN codes, such as "Unknown" for members without one. */
  furtherPins?: string[];
  stateOnly?: boolean;
  /** Hides the state field once the only state that the rights name is chosen. */
  hidesOnlyState?: boolean;
  /** For the time that a write is in flight. */
  disabled?: boolean;
  texts?: Partial<typeof usualTexts>;
};

/** Narrows something to a state, a district, a PIN code. The caller holds the draft. */
export function AreaFields(props: Props) {
  const {
    area,
    grant,
    defaultDistrict,
    stateOnly,
    hidesOnlyState,
    disabled,
    furtherPins = [],
  } = props;
  const { state, district, pin } = area;
  const texts = { ...usualTexts, ...props.texts };
  const { userInfo } = useSession();
  const choice = useAreaChoice(area, grant);
  /** The page always shows some place: the user can choose another one, but not clear it. */
  const always =
    defaultDistrict === 'named' || (defaultDistrict === 'first' && !grant?.hasAllStates);
  const isOnlyState =
    !grant?.hasAllStates && grant?.states.length === 1 && grant.states[0] === state;
  const needsDistrict =
    always && (defaultDistrict === 'first' || (state && districtsGranted(state, grant).length > 0));

  const coming = useLookup(fetchDistricts, (names, of) => {
    if (defaultDistrict && of === state && !district)
      props.onChange({
        state,
        district: pickDefaultDistrict(of, names, defaultDistrict, userInfo),
        pin: undefined,
      });
  });
  useBlockSubmit(coming.busy);

  function change({ state, district, pin }: Area) {
    coming.drop();
    props.onChange({ state, district, pin });
  }

  /** The area at opening. Its places match its PIN code: submit needn't wait for the look-up. */
  const [first] = useState(area);
  const byPin = usePinPlaces({ pin, state: deepEqual(area, first) ? state : '' }, () => {}, {
    idle: props.pin !== 'typed',
    unknown: `No pin details found for ${pin}`,
  });
  // State and district stay until the places of the typed code are known.
  const follow = useEffectEvent((places: PincodeLookup) => {
    const found = keepKnown(places, area);
    const names = { state: found.state ?? undefined, district: found.district ?? undefined };
    if (names.state !== state || names.district !== district) change({ pin, ...names });
  });
  useLayoutEffect(() => {
    if (byPin.places) follow(byPin.places);
  }, [byPin.places]);
  const { states, districts, selectState } = useCascadeAddress(byPin.places, area);

  function chooseState(chosen: string) {
    if (states.length)
      return change({ pin, state: chosen, district: selectState(chosen).district ?? undefined });
    const named = defaultDistrict ? districtsGranted(chosen, grant) : [];
    change({
      state: chosen,
      district: defaultDistrict && pickDefaultDistrict(chosen, named, defaultDistrict, userInfo),
    });
    if (defaultDistrict && defaultDistrict !== 'named' && !named.length)
      coming.run(chosen, { silent: true });
  }

  return (
    <>
      {!(hidesOnlyState && isOnlyState) && (
        <ChoiceField
          label={texts.state}
          title="Select a state"
          prompt={texts.noState}
          {...(states.length ? { rows: states } : choice.state)}
          value={state}
          onChoose={chooseState}
          onClear={always ? undefined : () => change({})}
          disabled={disabled}
          optional={!grant || grant.hasAllStates}
        />
      )}
      {!stateOnly && (
        <ChoiceField
          label={texts.district}
          title="Select a district"
          prompt={state ? texts.noDistrict : texts.stateFirst}
          {...(districts.length ? { rows: districts } : choice.district)}
          value={district}
          onChoose={(chosen) =>
            change({ state, district: chosen, pin: districts.length ? pin : undefined })
          }
          onClear={needsDistrict ? undefined : () => change({ state })}
          disabled={disabled || !state}
          optional={!defaultDistrict}
        />
      )}
      {props.pin === 'picked' && (
        <ChoiceField
          label={texts.pin}
          title="Select a PIN code"
          prompt={district ? texts.noPin : texts.districtFirst}
          emptyText="No search results found"
          {...choice.pin}
          rows={choice.pin.rows && [...choice.pin.rows, ...furtherPins]}
          search={{ placeholder: texts.searchPin, digits: 6 }}
          value={pin}
          onChoose={(chosen) => change({ state, district, pin: chosen })}
          onClear={() => change({ state, district })}
          disabled={disabled || !district}
          optional
        />
      )}
      {props.pin === 'typed' && (
        <PinField
          label={texts.pin}
          placeholder={texts.typePin}
          pin={pin}
          onChange={(typed) => change({ ...area, pin: typed })}
          onClear={() => change({ pin: '' })}
          places={byPin}
        />
      )}
    </>
  );
}
