import { useState } from 'react';

import { useLookup } from '@/api/use-lookup';
import { showNotice } from '@/common/notice';
import { pickImage } from '@/platform/pick-image';
import { scanPage } from '@/platform/scanner';
import type { UploadFile } from '@/platform/upload-file';
import { ChoiceSheet } from '@/ui/forms/choice';

import { useCameraGate } from './camera-question';
import { documentFile } from './file-names';
import { PictureField } from './picture-field';

type Props = {
  label?: string;
  /** Names the document, its button and its file, such as "Passbook Front Page". */
  title: string;
  value: UploadFile | null | undefined;
  /** Gets null for a cleared page, and before another one is taken. */
  onChange: (file: UploadFile | null) => void;
  error?: string | null;
  /** Offers the phone's pictures beside its camera. */
  gallery?: boolean;
  /** Of a scanned page, up to 1; higher for what must stay legible in small writing. */
  quality?: number;
  /** Where the service wants other names for the files than the usual ones. */
  nameFile?: (title: string, extension: string) => string;
  /** Looks at a page before the form gets it. A text refuses the page and says why. */
  check?: (uri: string) => Promise<string | null>;
  /** Says nothing where the user leaves the camera without a page. */
  leftSilently?: boolean;
  /** False where a tap on the picture does nothing. */
  zoomable?: boolean;
};

const SOURCES = ['Camera', 'Gallery'] as const;
type Source = (typeof SOURCES)[number];

/** One page of a document, photographed or chosen. Its form holds a `CameraQuestion` besides. */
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
      <ChoiceSheet
        open={choosing}
        onClose={() => setChoosing(false)}
        title={title}
        rows={SOURCES}
        onChoose={take}
      />
    </>
  );
}

/** Takes a page and hands it to the form, which is without one from the start of it. */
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

  // A form that is emptied for the next person meanwhile doesn't get the page.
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

  function take(source: Source) {
    onChange(null);
    run(source);
  }

  return { take, busy, alert };
}
