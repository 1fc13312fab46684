import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { showNotice } from '@/common/notice';
import { useThemeColors } from '@/common/theme';
import { useNewest } from '@/common/use-newest';
import { requestCameraPermission } from '@/platform/permissions';
import { pickImage } from '@/platform/pick-image';
import { scanPage } from '@/platform/scanner';
import type { UploadFile } from '@/platform/upload-file';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { ChoiceSheet } from '@/ui/forms/choice';
import { FieldError } from '@/ui/forms/field';
import { usePermissionGate } from '@/ui/layers/use-permission-gate';
import { Loader } from '@/ui/loader';

import { documentFile } from './file-names';
import { ImagePickerWithPortalViewer } from './image-viewer';

type Props = {
  /** Names the document, its button and its file, such as "Passbook Front Page". */
  title: string;
  value: UploadFile | null | undefined;
  /** Gets null for a cleared page, and before another one is taken. */
  onChange: (file: UploadFile | null) => void;
  error?: string | null;
  /** Offers the phone's pictures beside its camera. */
  gallery?: boolean;
  /** Looks at a page before the form gets it. A text refuses the page and says why. */
  check?: (uri: string) => Promise<string | null>;
  /** False where a tap on the picture does nothing. */
  zoomable?: boolean;
};

/** One page of a document, photographed or chosen. */
export function DocumentField(props: Props) {
  const { title, value, error, gallery, zoomable } = props;
  const { buttonBackground, borderColor } = useThemeColors();
  const { take, busy, alert } = useCapture(props);
  const [choosing, setChoosing] = useState(false);
  const start = () => (gallery ? setChoosing(true) : take(scanPage));

  return (
    <View>
      {value?.uri ? (
        <View style={styles.taken}>
          <ImagePickerWithPortalViewer uri={value.uri} title={title} zoomable={zoomable} />
          <View style={styles.buttons}>
            <PrimaryButton
              outlined
              title="Clear"
              onPress={() => props.onChange(null)}
              style={styles.button}
            />
            <PrimaryButton outlined title="Retake" onPress={start} style={styles.button} />
          </View>
        </View>
      ) : (
        <View style={[styles.empty, { borderColor }]}>
          {busy ? (
            <Loader color={buttonBackground} />
          ) : (
            <ButtonOpacity label={`Upload ${title}`} onPress={start} style={styles.upload} />
          )}
        </View>
      )}
      <FieldError>{error}</FieldError>
      {alert}
      <ChoiceSheet
        open={choosing}
        onClose={() => setChoosing(false)}
        title={title}
        rows={['Camera', 'Gallery']}
        onChoose={(source) => take(source === 'Camera' ? scanPage : () => pickImage('library'))}
      />
    </View>
  );
}

/** Takes a page and hands it to the form, which is without one from the start of it. */
function useCapture({ title, onChange, check }: Props) {
  const [busy, setBusy] = useState(false);
  // What the form learns while the camera is open stays.
  const hand = useNewest(onChange);
  const { pass, alert } = usePermissionGate(
    requestCameraPermission,
    'Please enable camera permission in settings for the app to Login',
  );

  async function capture(getPage: () => Promise<string | null>) {
    if (!(await pass())) return;
    const uri = await getPage();
    if (!uri) {
      showNotice('Scan cancelled', 'Document scan was not completed');
      return;
    }
    const file = documentFile(uri, title);
    const refusal = await check?.(uri);
    if (refusal) showNotice('Result', refusal);
    else hand(file);
  }

  async function take(getPage: () => Promise<string | null>) {
    hand(null);
    setBusy(true);
    try {
      await capture(getPage);
    } catch {
      showNotice('Error', 'Could not scan the document. Please try again.');
    }
    setBusy(false);
  }

  return { take, busy, alert };
}

const styles = StyleSheet.create({
  empty: {
    height: 120,
    borderWidth: 2,
    borderStyle: 'dashed',
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  upload: { alignSelf: 'stretch', flex: 1, alignItems: 'center', justifyContent: 'center' },
  taken: { gap: 12 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
