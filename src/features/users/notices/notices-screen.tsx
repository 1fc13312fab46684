import { ScrollView, StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { HeaderComponent } from '@/ui/headers';
import { Icon } from '@/ui/icons/icon';
import { Dialog } from '@/ui/layers/dialog';
import { useModalState } from '@/ui/layers/use-modal-state';
import { Pressable } from '@/ui/pressable';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

import { notices, type Notice } from './notices';

/** What the programme's office has told all users. */
export function NoticesScreen() {
  const { borderColor, primaryText, secondaryText, titleText } = useThemeColors();
  const { subject, open, show, close } = useModalState<Notice>();
  return (
    <PrimaryView>
      <HeaderComponent title="Notifications" />
      <ScrollView contentContainerStyle={styles.list}>
        {notices.map((notice) => (
          <Pressable
            key={notice.date}
            role="button"
            onPress={() => show(notice)}
            style={[styles.row, { borderColor }]}
          >
            <View style={styles.texts}>
              <PrimaryText style={[styles.title, { color: titleText }]}>{notice.title}</PrimaryText>
              <Attachment name={notice.file} color={primaryText} />
              <PrimaryText style={{ color: secondaryText }}>{notice.date}</PrimaryText>
            </View>
            <Icon name="chevron-right" type="MaterialIcons" size={24} color={primaryText} />
          </Pressable>
        ))}
      </ScrollView>
      {subject && <Details notice={subject} open={open} onClose={close} />}
    </PrimaryView>
  );
}

type DetailsProps = { notice: Notice; open: boolean; onClose: () => void };

function Details({ notice, open, onClose }: DetailsProps) {
  const { buttonBackground, secondaryText } = useThemeColors();
  return (
    <Dialog open={open} onClose={onClose} title={notice.title} backdropCloses={false}>
      <PrimaryText style={{ color: secondaryText }}>{notice.date}</PrimaryText>
      <Attachment name={notice.file} color={buttonBackground} />
      <PrimaryText style={styles.description}>{notice.descriptions}</PrimaryText>
    </Dialog>
  );
}

/** The document itself stays in the office: only its name came with the notice. */
function Attachment({ name, color }: { name?: string; color: string }) {
  if (!name) return null;
  return (
    <View style={[styles.file, { borderColor: color }]}>
      <Icon name="link" type="Feather" size={16} color={color} />
      <PrimaryText style={[styles.fileName, { color }]}>{name}</PrimaryText>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { paddingHorizontal: 20, paddingBottom: 24 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 16,
    borderBottomWidth: 1,
  },
  texts: { flex: 1, gap: 8 },
  title: { fontSize: 18 },
  file: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderWidth: 1,
    borderRadius: 20,
    paddingHorizontal: 12,
    paddingVertical: 4,
  },
  fileName: { flexShrink: 1, fontSize: 14 },
  description: { lineHeight: 24 },
});
