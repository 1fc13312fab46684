import { useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { useScheme, useThemeColors } from '@/common/theme';
import { getLanguageDetails, getLanguages } from '@/session/config-values';
import { useSession } from '@/session/context';
import { PrimaryButton } from '@/ui/buttons';
import { Expandable } from '@/ui/expandable';
import { Row } from '@/ui/forms/choice';
import { FieldLabel } from '@/ui/forms/field';
import { AppImages } from '@/ui/icons/images';
import { Dialog } from '@/ui/layers/dialog';
import { shieldTouch } from '@/ui/shield';
import { PrimaryText } from '@/ui/text';

const FIRST_LANGUAGE = 'Bengali';

type Props = {
  /** The setting that holds the texts of the pledge. */
  setting: string;
  /** The text of the button that opens the pledge. */
  title: string;
  onAccept: () => void;
  /** The pledge opens in its first language each time, not in the one chosen last. */
  startsOver?: boolean;
};

/** The pledge that a devotee reads in his language, and agrees to part by part. */
export function PledgePopup({ setting, title, onAccept, startsOver }: Props) {
  const { refreshDate } = useSession();
  const { titleText } = useThemeColors();
  const scheme = useScheme();
  const [open, setOpen] = useState(false);
  const [language, setLanguage] = useState(FIRST_LANGUAGE);
  const [choosing, setChoosing] = useState(false);
  const [agreed, setAgreed] = useState<number[]>([]);
  const texts = getLanguageDetails(refreshDate, setting, language);
  const isWhole = agreed.length === 2;

  function show() {
    if (startsOver) setLanguage(FIRST_LANGUAGE);
    setChoosing(false);
    setOpen(true);
  }

  function unfold(languages: boolean) {
    // The dialog is centred: when its height changes, its buttons move under the finger.
    shieldTouch();
    setChoosing(languages);
  }

  function choose(chosen: string) {
    setLanguage(chosen);
    setAgreed([]);
    unfold(false);
  }

  const agreement = (part: number) => (
    <PrimaryButton
      title={agreed.includes(part) ? 'I agreed' : 'I agree'}
      disabled={agreed.includes(part)}
      onPress={() => setAgreed([...agreed, part])}
    />
  );

  return (
    <>
      <View>
        <FieldLabel>Devotee pledge*</FieldLabel>
        <PrimaryButton outlined title={title} onPress={show} />
      </View>
      <Dialog
        open={open}
        onClose={() => setOpen(false)}
        title="Select language"
        bodyKey={language}
        header={
          <Expandable title={language} open={choosing} onToggle={() => unfold(!choosing)}>
            <ScrollView persistentScrollbar style={styles.languages}>
              {getLanguages(refreshDate, setting).map((one) => (
                <Row
                  key={one}
                  title={one}
                  chosen={one === language}
                  asWritten
                  onPress={() => choose(one)}
                />
              ))}
            </ScrollView>
          </Expandable>
        }
        footer={
          <View style={styles.buttons}>
            <PrimaryButton
              outlined
              title="Disagree"
              onPress={() => setAgreed([])}
              style={styles.button}
            />
            <PrimaryButton
              title="Submit"
              disabled={!isWhole}
              onPress={() => {
                setOpen(false);
                onAccept();
              }}
              style={styles.button}
            />
          </View>
        }
      >
        <Image
          aria-hidden
          source={scheme === 'dark' ? AppImages.splashNewDark : AppImages.splashNewLight}
          resizeMode="contain"
          style={styles.mark}
        />
        <PrimaryText role="heading" style={[styles.title, { color: titleText }]}>
          {texts?.title}
        </PrimaryText>
        <PrimaryText style={styles.text}>{texts?.p1}</PrimaryText>
        {agreement(1)}
        <PrimaryText style={styles.text}>
          {texts?.p2}
          {'\n\n'}
          {texts?.p3}
        </PrimaryText>
        {agreement(2)}
      </Dialog>
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  languages: { maxHeight: 168, paddingHorizontal: 12 },
  mark: { width: 70, height: 80, alignSelf: 'center' },
  title: { fontFamily: 'Manrope-SemiBold', fontSize: 18, textAlign: 'center' },
  text: { lineHeight: 24 },
});
