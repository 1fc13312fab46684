import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { PrimaryButton } from '@/ui/buttons';
import { CODE_LENGTH, CodeField } from '@/ui/forms/code-field';
import { ResendLink } from '@/ui/forms/resend-link';
import { Icon } from '@/ui/icons/icon';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { PrimaryText } from '@/ui/text';

import { channels } from './queries';
import type { Details, ProfileChangeRequest } from './records';
import { useCode, type Code } from './use-code';

type Props = {
  open: boolean;
  /** Only hides the sheet. The edit stays, and the next try to save it sends a new code. */
  onClose: () => void;
  onClosed: () => void;
  /** The cross gives up the edit. */
  onAbandon: () => void;
  edited: Details;
  request: ProfileChangeRequest;
  /** The KX updated number, and the session of the code that went to it. */
  ownNumber: string;
  session: string;
  onVerified: (request: ProfileChangeRequest) => void;
  saving: boolean;
};

/**
 * Takes the codes that a new contact number or e-mail address needs: first one that proves who the
 * user is, then one for each of the new ones.
 */
export function VerificationSheet(props: Props) {
  const { edited, request, ownNumber, onVerified, saving, onAbandon, ...sheet } = props;
  const { contactNumber, email } = request;
  const isNewNumber = contactNumber !== '' && contactNumber !== ownNumber;
  const [proofs, setProofs] = useState<Partial<ProfileChangeRequest>>({});
  const prove = (proof: Partial<ProfileChangeRequest>) =>
    setProofs((current) => ({ ...current, ...proof }));

  const ofNumber = useCode({
    send: () => channels.number.send(contactNumber, request),
    check: channels.number.check,
    onAccepted: (mobileSession) => prove({ mobileSession }),
  });
  const ofEmail = useCode({
    send: () => channels.email.send(email),
    check: channels.email.check,
    onAccepted: (emailSession) => prove({ emailSession }),
  });
  const first = useCode({
    session: props.session,
    send: () => channels.number.send(ownNumber, request),
    check: channels.number.check,
    onAccepted: (SessionId) => {
      prove(isNewNumber ? { SessionId } : { SessionId, mobileSession: SessionId });
      if (isNewNumber) ofNumber.link.onPress();
      if (email) ofEmail.link.onPress();
    },
  });

  const numberDone = Boolean(proofs.mobileSession);
  const emailDone = !email || Boolean(proofs.emailSession);

  if (!proofs.SessionId)
    return (
      <Sheet
        {...sheet}
        onCross={onAbandon}
        title="Verify OTP sent to your KX updated Mobile Number:"
        height="70%"
      >
        <SheetScroll>
          <CodeEntry code={first} placeholder="Enter your OTP" length={CODE_LENGTH} />
        </SheetScroll>
      </Sheet>
    );
  return (
    <Sheet
      {...sheet}
      onCross={onAbandon}
      title="Verify Change's OTPs"
      height="80%"
      footer={
        <PrimaryButton
          title="Save Changes"
          disabled={!numberDone || !emailDone}
          busy={saving}
          onPress={() => onVerified({ ...request, ...proofs })}
        />
      }
    >
      <SheetScroll>
        {numberDone ? (
          <Verified what={edited.contact_number} />
        ) : (
          <CodeEntry
            label="Enter the OTP sent to your new Number."
            code={ofNumber}
            placeholder="Enter phone Number OTP"
          />
        )}
        {emailDone ? (
          <Verified what={edited.verifiedEmailId} />
        ) : (
          <CodeEntry
            label="Enter the OTP sent to your new Email."
            code={ofEmail}
            placeholder="Enter your email OTP"
            length={CODE_LENGTH}
          />
        )}
      </SheetScroll>
    </Sheet>
  );
}

type EntryProps = { label?: string; placeholder: string; length?: number; code: Code };

function CodeEntry({ code: { code, setCode, link, busy, verify }, ...field }: EntryProps) {
  return (
    <View style={styles.entry}>
      <CodeField {...field} value={code} onChange={setCode} />
      <ResendLink {...link} />
      <PrimaryButton
        title="Verify"
        disabled={!code}
        busy={busy}
        onPress={() => {
          Keyboard.dismiss();
          verify();
        }}
      />
    </View>
  );
}

function Verified({ what }: { what: string }) {
  const { buttonBackground } = useThemeColors();
  return (
    <View style={styles.verified}>
      <Icon name="shield-check" type="MaterialCommunityIcons" size={24} color={buttonBackground} />
      <PrimaryText style={styles.text}>
        <PrimaryText style={styles.what}>{what}</PrimaryText> has been verified.
      </PrimaryText>
    </View>
  );
}

const styles = StyleSheet.create({
  entry: { gap: 8 },
  verified: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { flex: 1 },
  what: { fontFamily: 'Manrope-SemiBold' },
});
