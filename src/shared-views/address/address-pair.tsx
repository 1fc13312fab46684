import { useEffect, useEffectEvent, useState, type ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import type { Form } from '@/common/form';
import { CheckBox } from '@/ui/forms/check-box';
import { PrimaryText } from '@/ui/text';

import { AddressBlock, type BlockOptions } from './address-block';
import { INDIA } from './countries';
import { pickAddress, toFormFields, type Address, type AddressFields } from './records';

type Texts = ComponentProps<typeof AddressBlock>['texts'];

type Props<Data extends object> = BlockOptions & {
  form: Pick<Form<Data>, 'state' | 'setFields'>;
  permanent: AddressFields<Data>;
  present: AddressFields<Data>;
  /** In old records the present address often has only lines: if they match, the rest is copied. */
  fillsGaps?: boolean;
  /** The heading of the permanent address. */
  heading?: string;
  texts?: { permanent?: Texts; present?: Texts };
};

const emptied = (address: Address) =>
  Object.fromEntries(
    Object.keys(address).map((part) => [part, part === 'country' ? INDIA.country : '']),
  ) as Partial<Address>;

/** Whether both addresses are the same. With `fillsGaps`, `now` may lack all but its line. */
const isSame = (home: Address, now: Address, fillsGaps?: boolean) =>
  now.line === home.line &&
  (Object.keys(home) as (keyof Address)[]).every((part) =>
    now[part] ? now[part] === home[part] : fillsGaps || !home[part],
  );

/**
 * A permanent and a present address. While the box for "same address" is ticked, both stay in sync.
 */
export function AddressPair<Data extends object>(props: Props<Data>) {
  const { form, permanent, present, fillsGaps, heading, texts, ...options } = props;
  const { state, setFields } = form;
  const [same, setSame] = useState(false);
  const home = pickAddress<string | null>(state.data, permanent);
  const now = pickAddress<string | null>(state.data, present);
  // Compared only when the data change: in a layer, the copy arrives one render after the tick.
  const [compared, setCompared] = useState(state.data);
  if (compared !== state.data) {
    setCompared(state.data);
    // The stored record was loaded again, and one of its addresses has changed.
    if (same && !isSame(home, now)) setSame(false);
  }

  function changeHome(changes: Partial<Address>) {
    setFields({ ...toFormFields(permanent, changes), ...(same && toFormFields(present, changes)) });
  }

  function changeNow(changes: Partial<Address>) {
    setFields(toFormFields(present, changes));
  }

  function declareSame(checked: boolean) {
    setSame(checked);
    // Reads the form's latest data: the last keystroke may not be rendered yet.
    setFields((data) =>
      toFormFields(
        present,
        checked ? pickAddress(data, permanent) : emptied(pickAddress(data, present)),
      ),
    );
  }

  const declareByItself = useEffectEvent(() => {
    if ((home.line || fillsGaps) && isSame(home, now, fillsGaps)) declareSame(true);
  });
  useEffect(() => {
    const timer = setTimeout(declareByItself, 200);
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      <AddressHeading>{heading ?? 'Permanent Address :'}</AddressHeading>
      <AddressBlock
        {...options}
        kind="Permanent"
        address={home}
        errors={pickAddress(state.errors, permanent)}
        onChange={changeHome}
        texts={texts?.permanent}
      />
      <AddressHeading>Present Address :</AddressHeading>
      <CheckBox label="Same as permanent address" checked={same} onChange={declareSame} />
      <AddressBlock
        {...options}
        kind="Present"
        address={now}
        errors={pickAddress(state.errors, present)}
        onChange={changeNow}
        locked={same}
        like={home}
        texts={{ line: 'Complete Address', ...texts?.present }}
      />
    </>
  );
}

export const AddressHeading = ({ children }: { children: string }) => (
  <PrimaryText role="heading" aria-level={3} style={styles.heading}>
    {children}
  </PrimaryText>
);

const styles = StyleSheet.create({ heading: { fontFamily: 'Manrope-SemiBold', marginTop: 8 } });
