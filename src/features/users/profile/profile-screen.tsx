import { useEffect, useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { useForm } from '@/common/form';
import { formatPhoneNumber } from '@/common/numbers';
import { showToast } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { useSession } from '@/session/context';
import type { UserInfo } from '@/session/records';
import { ProfileHeader } from '@/shared-views/people/profile-header';
import { OnePageForm } from '@/ui/forms/one-page-form';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { SuccessSheet } from '@/ui/layers/success';
import { PrimaryView } from '@/ui/screen';
import { StartUpData } from '@/ui/start-up-data';

import { ProfileSections } from './profile-sections';
import { channels, saveProfile, type Step } from './queries';
import {
  detailsOf,
  hasChanges,
  isPlaced,
  needsCodes,
  requestOf,
  restoredFields,
  rules,
  withoutGaps,
  type Details,
  type ProfileChange,
} from './records';
import { usePictureChoice } from './use-picture-choice';
import { VerificationSheet } from './verification-sheet';

const title = 'Profile settings';

/** The signed-in user: who he is, where he works, and what he can change about himself. */
export function Profilesettings() {
  const { userInfo } = useSession();
  return (
    <PrimaryView>
      {userInfo ? (
        <Profile user={userInfo} />
      ) : (
        <>
          <HeaderComponent title={title} />
          <StartUpData needs={['profile']}>{null}</StartUpData>
        </>
      )}
    </PrimaryView>
  );
}

/** A change that waits for its codes. */
type Verification = ProfileChange & { session: string; open: boolean };

function Profile({ user }: { user: UserInfo }) {
  const { setUserInfo } = useSession();
  const form = useForm(detailsOf(user));
  const { followRecord, resetToInitial } = form;
  const { data, initial } = form.state;
  const [editing, setEditing] = useState(false);
  const [verification, setVerification] = useState<Verification>();
  const [saved, setSaved] = useState(false);
  const picture = usePictureChoice();
  const ownNumber = formatPhoneNumber(user.contact_number2);

  // The profile may be refetched at any time.
  useEffect(() => followRecord(detailsOf(user)), [user, followRecord]);
  useEffect(() => {
    if (!editing) resetToInitial();
  }, [editing, resetToInitial]);

  const hideVerification = () =>
    setVerification((current) => current && { ...current, open: false });

  const begin = useAction(
    ({ request }: ProfileChange): Promise<Step> => channels.number.send(ownNumber, request),
    {
      onSuccess: (sent, change) => {
        showSuccess(sent.message, 'OTP sent', { simple: 'top' });
        setVerification({ ...change, session: sent.session, open: true });
      },
      meta: { simple: true },
    },
  );

  const save = useAction(saveProfile, {
    onSuccess: (profile, change) => {
      if (!profile) return begin.run(change);
      setUserInfo((current) => current && { ...current, ...profile });
      hideVerification();
      setEditing(false);
      setSaved(true);
    },
    onFailure: hideVerification,
  });

  // Don't unmount: a new screen would know nothing of an edit, and start with the stale profile.
  useKeepMounted(saved || (editing && form.changed), !saved);

  function submit(typed: Details) {
    const edited = withoutGaps(typed, initial);
    form.setFields(restoredFields(typed, initial));
    const request = requestOf(edited, initial);
    if (ownNumber || !needsCodes(request)) save.run({ edited, request });
    else showToast('You have no KX updated number to which a code could be sent', 'error');
  }

  function abandon() {
    hideVerification();
    showToast("Your new fields' OTP is not verified", 'error');
    setEditing(false);
  }

  const edit = { label: 'Edit', path: AppImages.EditProfile, onPress: () => setEditing(true) };

  return (
    <>
      <HeaderComponent title={title} icons={editing ? [] : [edit]} />
      <OnePageForm
        form={form}
        rules={rules}
        refusal={({ contact_number, verifiedEmailId }) =>
          contact_number || verifiedEmailId
            ? 'Not entering valid Phone Number or Email ID'
            : undefined
        }
        viewing={!editing}
        ready={hasChanges(data, initial) && isPlaced(data, initial)}
        busy={save.busy || begin.busy}
        submitTitle="Save Changes"
        onSubmit={submit}
        other={{ title: "Don't Save", onPress: () => setEditing(false) }}
      >
        <ProfileHeader onCamera={picture.choose} />
        <ProfileSections user={user} form={form} editing={editing} />
      </OnePageForm>
      {picture.layers}
      {verification && (
        <VerificationSheet
          key={verification.session}
          {...verification}
          onClose={hideVerification}
          onClosed={() => setVerification(undefined)}
          onAbandon={save.busy ? hideVerification : abandon}
          ownNumber={ownNumber}
          onVerified={(request) => save.run({ ...verification, request })}
          saving={save.busy}
        />
      )}
      <SuccessSheet
        open={saved && !verification}
        onClose={() => setSaved(false)}
        title="Profile has been updated successfully!"
      />
    </>
  );
}
