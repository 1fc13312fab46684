import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { Svg } from 'react-native-svg';

import { useAction } from '@/api/use-action';
import { goBack, type ScreenProps } from '@/common/navigation';
import { setSignature } from '@/common/state-store';
import { keepDrawing } from '@/platform/keep-drawing';
import { PrimaryButton } from '@/ui/buttons';
import { CustomHeader } from '@/ui/headers';
import { BottomBar } from '@/ui/layers/bottom-bar';
import { PrimaryView } from '@/ui/screen';

import { SignaturePad, useDrawing } from './signature-pad';

/** Lets the worker or the devotee sign, for the field of the form that asked for it. */
export function SignatureScreen({ route }: ScreenProps<'signature'>) {
  const { signkey } = route.params;
  const pad = useRef<Svg>(null);
  const drawing = useDrawing();
  const [begun, setBegun] = useState(false);

  const { run: save, busy } = useAction(
    async () => {
      if (drawing.isEmpty) return null;
      const png = await new Promise<string>((resolve) => pad.current!.toDataURL(resolve));
      return keepDrawing(png, `signature_${Date.now()}.png`);
    },
    {
      onSuccess: (uri) => {
        if (uri) setSignature({ key: signkey, uri });
        goBack();
      },
    },
  );

  return (
    <PrimaryView>
      <CustomHeader title="Signature pad" onBack={() => goBack()} />
      <SignaturePad ref={pad} drawing={drawing} onBegin={() => setBegun(true)} />
      <BottomBar style={styles.buttons}>
        <PrimaryButton
          outlined
          title={begun ? 'Clear' : 'Close'}
          onPress={begun ? drawing.clear : () => goBack()}
          style={styles.button}
        />
        <PrimaryButton title="Save" busy={busy} onPress={save} style={styles.button} />
      </BottomBar>
    </PrimaryView>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 20, paddingVertical: 12 },
  button: { flex: 1 },
});
