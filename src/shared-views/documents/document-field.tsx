import { useState } from 'react';

import { useLookup } from '@/api/use-lookup';
import { showNotice } from '@/common/notice';
import { withCamera } from '@/platform/one-camera';
import { pickImage } from '@/platform/pick-image';
import { scanPage } from '@/platform/scanner';
import type { UploadFile } from '@/platform/upload-file';
import { PrimaryButton } from '@/ui/buttons';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';

import { useCameraGate } from './camera-permission-prompt';
import { documentFile } from './file-names';
import { PictureField } from './picture-field';

type Props = {
  label?: string;
  /** Names the document, its button and its file, such as "Passbook Front Page". */
  title: string;
  value: UploadFile | null | undefined;
  /** Gets null when the page is cleared, and when a new capture starts. */
  onChange: (file: UploadFile | null) => void;
  error?: string | null;
  /** Offers the phone's gallery as well as its camera. */
  gallery?: boolean;
  /** The image quality of a scanned page, up to 1. Small print needs a higher one. */
  quality?: number;
  /** Names the file, if the service wants another name than the usual one. */
  nameFile?: (title: string, extension: string) => string;
  /** Async validation of a page, before the form gets it. Resolves to an error message, or null. */
  check?: (uri: string) => Promise<string | null>;
  /** No message when the user cancels the capture. */
  leftSilently?: boolean;
  /** False where a tap on the picture does nothing. */
  zoomable?: boolean;
};

const SOURCES = [
  { source: 'Camera', icon: 'photo-camera' },
  { source: 'Gallery', icon: 'photo-library' },
] as const;
type Source = (typeof SOURCES)[number]['source'];

/** A page of a document, photographed or chosen. Its form also needs a `CameraPermissionPrompt`. */
export function DocumentField(props: Props) {
  const { title, value, onChange, error, gallery, zoomable, label } = props;
  const { take, busy, alert } = useCapture(props);
  const [choosing, setChoosing] = useState(false);

  return (
    <>
      <PictureField
        {...{ label, title, value, busy, error, zoomable }}
        makeTitle={`Upload ${title}`}
        remakeTitle="Retake"
        onMake={() => (gallery ? setChoosing(true) : take('Camera'))}
        onClear={() => onChange(null)}
      />
      {alert}
      <Sheet open={choosing} onClose={() => setChoosing(false)} title={title} height="75%">
        <SheetScroll>
          {SOURCES.map(({ source, icon }) => (
            <PrimaryButton
              key={source}
              outlined
              icon={icon}
              title={source}
              onPress={() => {
                take(source);
                setChoosing(false);
              }}
            />
          ))}
        </SheetScroll>
      </Sheet>
    </>
  );
}

/**
 * Captures a page. The form's old page is cleared at the start, or a submit could send the stale
 * one.
 */
function useCapture({ title, onChange, quality, nameFile, check, leftSilently }: Props) {
  const { pass, alert } = useCameraGate();
  const tellMore = () => showNotice('Scan', 'Only the first page was taken.');

  async function capture(source: Source) {
    if (source === 'Camera' && !(await pass())) return null;
    const uri = await (source === 'Camera' ? scanPage(quality, tellMore) : pickImage('library'));
    if (!uri) {
      if (!leftSilently) showNotice('Scan cancelled', 'Document scan was not completed');
      return null;
    }
    const file = documentFile(uri, title, nameFile);
    const refusal = await check?.(uri);
    if (refusal) showNotice('Result', refusal);
    return refusal ? null : file;
  }

  // A look-up, so that a late result is dropped: the form may have been reset for the next person
  // meanwhile.
  const { run, busy } = useLookup(
    (source: Source) =>
      capture(source).catch(() => {
        showNotice('Error', 'Could not scan the document. Please try again.');
        return null;
      }),
    (file) => {
      if (file) onChange(file);
    },
  );
  // The page comes long after the camera has closed: it is made smaller, or downloaded from iCloud.
  useBlockSubmit(busy);

  const take = (source: Source) =>
    withCamera(() => {
      onChange(null);
      return run(source);
    });

  return { take, busy, alert };
}
