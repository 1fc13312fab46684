import { useState } from 'react';

import { failureText } from '@/api/failures';
import { useLookup } from '@/api/use-lookup';
import { showNotice } from '@/common/notice';
import { withCamera } from '@/platform/one-camera';
import { pickImage } from '@/platform/pick-image';
import { useSession } from '@/session/context';
import { useCameraGate } from '@/shared-views/documents/camera-permission-prompt';
import { PrimaryButton } from '@/ui/buttons';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { PrimaryText } from '@/ui/text';

type Source = Parameters<typeof pickImage>[0];

/** Lets the user choose another picture of himself. It stays on the phone, until he signs out. */
export function usePictureChoice() {
  const { setUserInfo } = useSession();
  const [open, setOpen] = useState(false);
  const { pass, alert } = useCameraGate();

  const { run, busy } = useLookup(
    async (source: Source) => {
      if (source === 'camera' && !(await pass())) return null;
      return pickImage(source).catch((failure) => {
        showNotice('Error', failureText(failure));
        return null;
      });
    },
    (profilePic) => {
      if (!profilePic) return;
      setUserInfo((user) => user && { ...user, profilePic });
      setOpen(false);
    },
  );

  function take(source: Source) {
    // A newer look-up would drop the photo that is still being made smaller.
    if (!busy) void withCamera(() => run(source));
  }

  const layers = (
    <>
      <Sheet open={open} onClose={() => setOpen(false)} title="Upload photo" height="60%">
        <SheetScroll>
          <PrimaryText>Choose Your Profile Picture</PrimaryText>
          <PrimaryButton title="Take photo" busy={busy} onPress={() => take('camera')} />
          <PrimaryButton title="Choose From Library" busy={busy} onPress={() => take('library')} />
          <PrimaryButton outlined title="Cancel" onPress={() => setOpen(false)} />
        </SheetScroll>
      </Sheet>
      {alert}
    </>
  );
  return { choose: () => setOpen(true), layers };
}
