import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import type { UploadFile } from '@/platform/upload-file';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { FieldError, FieldLabel } from '@/ui/forms/field';
import { Loader } from '@/ui/loader';
import { shieldTouch } from '@/ui/shield';

import { ImagePickerWithPortalViewer } from './image-viewer';

type Props = {
  label?: string;
  /** What the picture shows, for screen readers. */
  title: string;
  value: UploadFile | null | undefined;
  /** The captions of the button that makes a picture, and of the one that makes another. */
  makeTitle: string;
  remakeTitle: string;
  onMake: () => void;
  onClear: () => void;
  busy?: boolean;
  error?: string | null;
  /** False where a tap on the picture does nothing. */
  zoomable?: boolean;
};

/** A picture that is sent with a form: first an empty dashed box, then the picture itself. */
export function PictureField(props: Props) {
  const { label, title, value, makeTitle, remakeTitle, onMake, onClear, busy, error } = props;
  const { buttonBackground, borderColor } = useThemeColors();
  /** The picture unmounts: a second tap would hit what moves up, such as another field's button. */
  const replace = (press: () => void) => () => {
    shieldTouch();
    press();
  };
  return (
    <View>
      {label ? <FieldLabel>{label}</FieldLabel> : null}
      {value?.uri ? (
        <View style={styles.made}>
          <ImagePickerWithPortalViewer uri={value.uri} title={title} zoomable={props.zoomable} />
          <View style={styles.buttons}>
            <PrimaryButton
              outlined
              title="Clear"
              onPress={replace(onClear)}
              style={styles.button}
            />
            <PrimaryButton
              outlined
              title={remakeTitle}
              onPress={replace(onMake)}
              style={styles.button}
            />
          </View>
        </View>
      ) : (
        <View style={[styles.empty, { borderColor }]}>
          {busy ? (
            <Loader color={buttonBackground} />
          ) : (
            <ButtonOpacity label={makeTitle} onPress={onMake} style={styles.make} />
          )}
        </View>
      )}
      <FieldError>{error}</FieldError>
    </View>
  );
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
  make: { alignSelf: 'stretch', flex: 1, alignItems: 'center', justifyContent: 'center' },
  made: { gap: 12 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
