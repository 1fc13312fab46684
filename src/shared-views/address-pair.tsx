import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';

import type { Form } from '@/common/form';
import { CheckBox } from '@/ui/forms/check-box';
import { PrimaryText } from '@/ui/text';

import { namedFor, parts, partsOf, type Address, type AddressFields } from './address';
import { AddressBlock } from './address-block';

type Props<Data extends object> = {
  form: Pick<Form<Data>, 'state' | 'setFields'>;
  permanent: AddressFields<Data>;
  present: AddressFields<Data>;
  required: boolean;
};

const EMPTY: Address = { line: '', landmark: '', pin: '', state: '', district: '', po: '' };

/** The same line, and nothing else in the present address that copying would replace. */
const isSame = (home: Address, now: Address) =>
  now.line === home.line && parts.every((part) => !now[part] || now[part] === home[part]);

/** A permanent and a present address. While both are said to be the same, they are. */
export function AddressPair<Data extends object>(props: Props<Data>) {
  const { form, permanent, present, required } = props;
  const { state, setFields } = form;
  const [same, setSame] = useState(false);
  const home = partsOf<string | null>(state.data, permanent);
  const now = partsOf<string | null>(state.data, present);

  function changeHome(changes: Partial<Address>) {
    setFields({ ...namedFor(permanent, changes), ...(same && namedFor(present, changes)) });
  }

  function changeNow(changes: Partial<Address>) {
    setFields(namedFor(present, changes));
  }

  function declareSame(checked: boolean) {
    setSame(checked);
    changeNow(checked ? home : EMPTY);
  }

  const declareByItself = useEffectEvent(() => {
    if (isSame(home, now)) declareSame(true);
  });
  useEffect(() => {
    const timer = setTimeout(declareByItself, 200);
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      <Heading>Permanent Address :</Heading>
      <AddressBlock
        kind="Permanent"
        address={home}
        errors={partsOf(state.errors, permanent)}
        onChange={changeHome}
        required={required}
        texts={{ stateFirst: 'Select present state first' }}
      />
      <Heading>Present Address :</Heading>
      <CheckBox label="Same as permanent address" checked={same} onChange={declareSame} />
      <AddressBlock
        kind="Present"
        address={now}
        errors={partsOf(state.errors, present)}
        onChange={changeNow}
        required={required}
        copied={same}
        like={{ state: home.state, district: home.district, po: home.po }}
        texts={{ line: 'Complete Address' }}
      />
    </>
  );
}

const Heading = ({ children }: { children: string }) => (
  <PrimaryText role="heading" aria-level={3} style={styles.heading}>
    {children}
  </PrimaryText>
);

const styles = StyleSheet.create({ heading: { fontFamily: 'Manrope-SemiBold', marginTop: 8 } });
