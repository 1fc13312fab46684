import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { navigate } from '@/common/navigation';
import { clearSignature, useStateStore, type SignatureRecord } from '@/common/state-store';
import type { UploadFile } from '@/platform/upload-file';
import { getFileExtension, getMimeType } from '@/shared-views/documents/file-names';
import { PictureField } from '@/shared-views/documents/picture-field';

function fileOf({ key, uri }: SignatureRecord): UploadFile {
  const extension = getFileExtension(uri);
  return { uri, name: `${key}_${Date.now()}.${extension}`, type: getMimeType(extension) };
}

type Props = {
  label: string;
  name: SignatureRecord['key'];
  value: UploadFile | null | undefined;
  onChange: (file: UploadFile | null) => void;
  error?: string;
  /** The text of the button that opens the signature pad, such as "Tap to sign". */
  prompt: string;
};

/** A signature, drawn on a screen of its own. */
export function SignatureField({ label, name, value, onChange, error, prompt }: Props) {
  const isFocused = useIsFocused();
  const { key, uri } = useStateStore((state) => state.signature);
  const take = useEffectEvent((drawn: string) => onChange(fileOf({ key: name, uri: drawn })));
  // The store is shared by all forms: only the focused one takes the signature.
  const drawn = isFocused && key === name ? uri : undefined;
  useEffect(() => {
    if (!drawn) return;
    take(drawn);
    clearSignature();
  }, [drawn]);

  const sign = () => navigate('signature', { signkey: name });
  return (
    <PictureField
      label={label}
      title={label.replace('*', '')}
      value={value}
      makeTitle={prompt}
      remakeTitle="Change"
      onMake={sign}
      onClear={() => onChange(null)}
      error={error}
    />
  );
}
