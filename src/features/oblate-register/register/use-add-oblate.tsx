import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLookup } from '@/api/use-lookup';
import { navigate } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { useThemeColors } from '@/common/theme';
import { useSession } from '@/session/context';
import { useLocationGate } from '@/shared-views/reach/use-location-gate';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { RadioMark } from '@/ui/forms/radio';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

import { draftRefusal } from '../queries';

type Option = {
  title: string;
  subtitle: string;
  right: string;
  open: () => void;
  /** It is refused when the user has reached his limit of drafts. */
  needsDraft?: boolean;
};

const options: Option[] = [
  {
    title: 'New Diksha (Online)',
    subtitle:
      'This method is only applicable for real-time initiations. Please check before proceeding!',
    right: PermissionsMapper.CAN_ADD_OBLATE_ONLINE,
    open: () => navigate('addOblate', { mode: 'online' }),
    needsDraft: true,
  },
  {
    title: 'Upload KX (Offline)',
    subtitle: 'This method is to upload kavra xentas of the ongoing term.',
    right: PermissionsMapper.CAN_ADD_OBLATE_OFFLINE,
    open: () => navigate('draftOblate'),
  },
  {
    title: 'Swastayani Patra (Online)',
    subtitle:
      'This method is only applicable for real-time swastayani. Please check before proceeding!',
    right: PermissionsMapper.CAN_ADD_SP_ONLINE,
    open: () => navigate('spOnline', { mode: 'online' }),
  },
  {
    title: 'Upload SP (Offline)',
    subtitle: 'This method is to upload swastayani patras of the ongoing term.',
    right: PermissionsMapper.CAN_ADD_SP_OFFLINE,
    open: () => navigate('spOnline', { mode: 'offline' }),
  },
];

/**
 * Lets the user choose a kind of entry, and checks the limit of drafts and the location permission
 * before it opens. Draw `layers` in the screen. `offer` is undefined for users without the right to
 * register initiates.
 */
export function useAddOblate() {
  const { getPermissions, refreshDate } = useSession();
  const rights = getPermissions('Oblate Register', 0);
  const [open, setOpen] = useState(false);
  const [chosen, setChosen] = useState<Option | null>(null);
  const [passed, setPassed] = useState(false);
  const location = useLocationGate();

  const check = useLookup(
    async ({ needsDraft }: Option, signal) => {
      const refusal = needsDraft ? await draftRefusal(refreshDate, signal) : null;
      if (refusal) throw new Error(refusal);
      return location.pass();
    },
    (granted) => {
      setPassed(granted);
      setOpen(!granted);
    },
  );

  function start() {
    setChosen(null);
    setPassed(false);
    setOpen(true);
  }

  function cancel() {
    check.drop();
    setOpen(false);
  }

  const layers = (
    <>
      <Sheet
        open={open}
        onClose={cancel}
        onClosed={() => passed && chosen?.open()}
        title="Select ‘Add Oblate’ type"
        height="90%"
        footer={
          <View style={styles.buttons}>
            <PrimaryButton
              title="Proceed"
              disabled={!chosen || check.busy}
              busy={check.busy}
              onPress={() => chosen && check.run(chosen)}
            />
            <ButtonOpacity label="Cancel" onPress={cancel} />
          </View>
        }
      >
        <SheetScroll role="radiogroup">
          {options
            .filter(({ right }) => rights.includes(right))
            .map((option) => (
              <OptionCard
                key={option.title}
                option={option}
                chosen={option === chosen}
                onPress={() => {
                  check.drop();
                  setChosen(option);
                }}
              />
            ))}
        </SheetScroll>
      </Sheet>
      {location.alert}
    </>
  );

  const registers =
    rights.includes(PermissionsMapper.CAN_ADD_OBLATE_ONLINE) ||
    rights.includes(PermissionsMapper.CAN_ADD_OBLATE_OFFLINE);
  return { offer: registers ? start : undefined, layers };
}

type CardProps = { option: Option; chosen: boolean; onPress: () => void };

function OptionCard({ option: { title, subtitle }, chosen, onPress }: CardProps) {
  const { borderColor, buttonBackground, secondaryText, titleText } = useThemeColors();
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={title}
      onPress={onPress}
      style={[styles.card, { borderColor: chosen ? buttonBackground : borderColor }]}
    >
      <View style={styles.line}>
        <PrimaryText style={[styles.title, { color: titleText }]}>{title}</PrimaryText>
        <RadioMark chosen={chosen} color={chosen ? buttonBackground : secondaryText} />
      </View>
      <PrimaryText style={{ color: secondaryText }}>{subtitle}</PrimaryText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  buttons: { gap: 4 },
  card: { borderWidth: 1, borderRadius: 8, padding: 16, gap: 8 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  title: { flexShrink: 1, fontFamily: 'Manrope-SemiBold', fontSize: 18 },
});
