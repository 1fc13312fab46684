import { StyleSheet, View } from 'react-native';

import { logout } from '@/session/sign-out';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { Dialog } from '@/ui/layers/dialog';
import { PrimaryText } from '@/ui/text';

export function LogoutModal({ open, onClose }: { open: boolean; onClose: () => void }) {
  return (
    <Dialog open={open} onClose={onClose} title="Logout">
      <PrimaryText style={styles.question}>Are you sure you want to logout?</PrimaryText>
      <View style={styles.buttons}>
        <ButtonOpacity label="Cancel" onPress={onClose} style={styles.cancel} />
        <PrimaryButton
          critical
          title="Logout"
          style={styles.button}
          onPress={() => {
            onClose();
            logout();
          }}
        />
      </View>
    </Dialog>
  );
}

const styles = StyleSheet.create({
  question: { fontSize: 15 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 12, marginTop: 8 },
  cancel: { minHeight: 48, paddingHorizontal: 16, justifyContent: 'center' },
  button: { paddingHorizontal: 24 },
});
