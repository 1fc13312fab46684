import type { ReactNode } from 'react';
import { Image, StyleSheet, View, type ImageURISource } from 'react-native';

import { joinNames } from '@/common/text';
import { useThemeColors } from '@/common/theme';
import { useSession } from '@/session/context';
import { Icon } from '@/ui/icons/icon';
import { AppImages } from '@/ui/icons/images';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';
import { touchArea } from '@/ui/touch-area';

type Props = {
  /** A press on the name. */
  onPress?: () => void;
  /** A press on the camera at the picture. */
  onCamera?: () => void;
};

/** Who is signed in: picture, name and role. */
export function ProfileHeader({ onPress, onCamera }: Props) {
  const { accentBlue, titleText } = useThemeColors();
  const { userInfo } = useSession();
  const name = joinNames(userInfo?.first_name, userInfo?.last_name);
  const camera = (
    <View style={[styles.camera, { backgroundColor: accentBlue, borderColor: titleText }]}>
      <Icon name="camera" type="Entypo" size={12} color={titleText} />
    </View>
  );
  return (
    <PersonHeader
      name={name}
      role={userInfo?.role_name}
      picture={userInfo?.profilePic}
      label={`Profile ${name}`.trim()}
      onPress={onPress}
      corner={
        onCamera ? (
          <Pressable
            role="button"
            aria-label="Change picture"
            onPress={onCamera}
            style={touchArea(26, 26)}
          >
            {camera}
          </Pressable>
        ) : (
          camera
        )
      }
    />
  );
}

type PersonProps = {
  name: string;
  role?: string | null;
  picture?: string | null;
  /** Lies over the picture's corner. */
  corner?: ReactNode;
  /** Runs at a press on the name; `label` tells screen readers what it does. */
  onPress?: () => void;
  label?: string;
};

/** A user: picture, name and role. */
export function PersonHeader({ name, role, picture, corner, onPress, label }: PersonProps) {
  const { borderColor, secondaryText, titleText } = useThemeColors();
  const source = picture ? { uri: picture } : AppImages.ProfileImage;
  const texts = (
    <>
      <PrimaryText
        // The name is big already. Any larger, the side menu would cut off the surname.
        allowFontScaling={false}
        numberOfLines={2}
        style={[styles.name, { color: titleText }]}
      >
        {name}
      </PrimaryText>
      {role ? (
        <PrimaryText style={[styles.role, { color: secondaryText, borderColor }]}>
          {role}
        </PrimaryText>
      ) : null}
    </>
  );
  return (
    <View style={styles.header}>
      <View>
        <Image
          aria-hidden
          source={source}
          defaultSource={AppImages.ProfileImage as ImageURISource}
          style={[styles.picture, { borderColor: titleText }]}
        />
        {corner && <View style={styles.corner}>{corner}</View>}
      </View>
      {onPress ? (
        <Pressable role="button" aria-label={label} onPress={onPress} style={styles.texts}>
          {texts}
        </Pressable>
      ) : (
        <View style={styles.texts}>{texts}</View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12 },
  picture: { width: 80, height: 80, borderWidth: 3, borderRadius: 40 },
  corner: { position: 'absolute', right: 0, bottom: 0 },
  camera: {
    width: 26,
    height: 26,
    borderWidth: 2,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
  },
  texts: { flex: 1, minHeight: 80, justifyContent: 'center', alignItems: 'flex-start', gap: 4 },
  name: { fontFamily: 'Recoleta-Medium', fontSize: 22 },
  role: { borderWidth: 1, borderRadius: 8, paddingHorizontal: 8, paddingVertical: 2, fontSize: 14 },
});
