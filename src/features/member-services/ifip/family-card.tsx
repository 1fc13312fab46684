import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { RecordCard } from '@/shared-views/cards/record-card';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

import type { RAZIContact, RAZIFamily } from './records';

type Props = { family: RAZIFamily; onContact: (contact: RAZIContact) => void };

export function FamilyCard({ family, onContact }: Props) {
  const { buttonBackground } = useThemeColors();
  const { familyCode, totalActiveMembers, contactNumber: contacts } = family;
  return (
    <RecordCard
      empty="--"
      rows={[
        { label: 'Family code', value: familyCode, title: true },
        { label: 'Active Mem Count', value: totalActiveMembers },
        {
          label: 'Contact',
          value: contacts.length > 0 && (
            <View>
              {contacts.map((contact) => (
                <Pressable
                  key={contact.memkey}
                  role="button"
                  onPress={() => onContact(contact)}
                  style={styles.contact}
                >
                  <PrimaryText style={{ color: buttonBackground }}>
                    {contact.contactNo || '--'}
                  </PrimaryText>
                </Pressable>
              ))}
            </View>
          ),
        },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  contact: { minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
});
