import { StyleSheet, View } from 'react-native';

import { PermissionsMapper } from '@/common/permission-names';
import { useThemeColors } from '@/common/theme';
import { useSession } from '@/session/context';
import { SerialChip } from '@/shared-views/cards/card-rows';
import { DocumentField } from '@/shared-views/documents/document-field';
import { generateFileName } from '@/shared-views/documents/file-names';
import { PrimaryButton } from '@/ui/buttons';
import { useFormGate } from '@/ui/forms/one-page-form';
import { PrimaryText } from '@/ui/text';

import type { FormOf } from '../entry/fields';
import type { KXEntryRecord } from './records';
import { refusePageWithoutRed } from './red-ink';

/** Options for all photos of pages in a KX entry. */
export const kxPage = {
  gallery: true,
  quality: 0.9,
  nameFile: generateFileName,
  leftSilently: true,
};

type Props = {
  form: FormOf<KXEntryRecord>;
  generateSLNo: (data: KXEntryRecord) => void;
  busy: boolean;
};

/** Gives a paper form a serial number to write on it, then takes photos of its pages. */
export function PaperSection({ form, generateSLNo, busy }: Props) {
  const { getPermissions } = useSession();
  const { modalButton } = useThemeColors();
  const { pass, waiting } = useFormGate();
  const { data, errors } = form.state;
  const { SLNo } = data;
  const takesPhotos = getPermissions('Oblate Register', 0).includes(
    PermissionsMapper.CAN_ADD_KX_PHOTO,
  );

  if (!SLNo) {
    return (
      <PrimaryButton
        title="Generate SL No."
        busy={busy}
        disabled={waiting}
        onPress={() => pass(generateSLNo)}
      />
    );
  }

  const page = (field: 'kxFrontPage' | 'kxBackPage') => ({
    value: data[field],
    onChange: (file: KXEntryRecord[typeof field]) => form.setField(field, file),
    error: errors[field],
  });

  return (
    <>
      <View style={styles.serial}>
        <PrimaryText>KX Serial No. :</PrimaryText>
        <SerialChip serial={SLNo} says={`${SLNo} copied`} />
      </View>
      <PrimaryText style={styles.instruction}>
        Write the SL No in the front page of your Kavra Xenta with
        <PrimaryText style={[styles.red, { color: modalButton }]}> RED </PrimaryText>
        colour pen, and upload both sides of Kavra Xenta below.
        <PrimaryText style={styles.note}> Only .jpg, .jpeg & .png files are allowed.</PrimaryText>
      </PrimaryText>
      {takesPhotos && (
        <>
          <DocumentField
            label="Upload front-page of Kavra Xenta :"
            title="KX Front Page"
            {...kxPage}
            check={refusePageWithoutRed}
            {...page('kxFrontPage')}
          />
          <DocumentField
            label="Upload back-page of Kavra Xenta :"
            title="KX Back Page"
            {...kxPage}
            {...page('kxBackPage')}
          />
        </>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  serial: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  instruction: { lineHeight: 24 },
  red: { fontFamily: 'Manrope-SemiBold' },
  note: { fontStyle: 'italic' },
});
