import type { FunctionComponent } from 'react';
import { Image } from 'react-native';
import { Circle, G, Path, Rect, Svg } from 'react-native-svg';

import { useThemeColors } from '@/common/theme';

import { AppImages } from './images';
import { SVG, type DrawingProps } from './svg-icon';

type Props = DrawingProps & { iconColor?: string };
type Drawing = FunctionComponent<Props>;

const bellWithPlus =
  'M11.5 1q-.84 0-1.43.6-.57.59-.57 1.4v.31q-2.17.61-3.58 2.46-1.42 1.85-1.42 4.23v6l-2 2v1h9.33q-.33-.97-.33-2h-5v-7q0-1.34.66-2.5 .68-1.14 1.84-1.82 1.14-.68 2.5-.68 1.36 0 2.5.68 1.16.68 1.84 1.82 .66 1.16.66 2.5v1.09q.5-.09 1-.09 .5 0 1 .09v-1.09q0-2.38-1.42-4.23-1.41-1.85-3.58-2.46v-.31q0-.81-.57-1.4-.59-.6-1.43-.6zM16.5 13v3h-3v2h3v3h2v-3h3v-2h-3v-3zM9.5 20q0 .84.57 1.43 .59.57 1.43.57 .5 0 .94-.22 .42-.23.7-.66-.47-.51-.84-1.12z';
const books =
  'M19 2q.83 0 1.41.6 .59.59.59 1.4v12q0 .83-.59 1.41-.58.59-1.41.59h-10q-.84 0-1.43-.59-.57-.58-.57-1.41v-12q0-.81.57-1.4 .59-.6 1.43-.6zM19 4h-3v6l-2.5-2.27-2.5 2.27v-6h-2v12h10zM3 20q0 .81.59 1.4 .58.6 1.41.6h12v-2h-12v-14h-2z';
const clock =
  'M21 10.12h-6.8l2.77-2.81q-1.36-1.36-3.17-1.85-1.8-.49-3.58-.05-1.78.45-3.14 1.79-1.36 1.33-1.83 3.11-.47 1.78 0 3.57 .47 1.78 1.83 3.12 1.36 1.33 3.14 1.8 1.78.47 3.58 0 1.81-.47 3.17-1.8 2.03-2.05 2.03-4.91h2q0 1.6-.66 3.24-.7 1.83-1.96 3.05-1.74 1.73-4.06 2.32-2.32.58-4.64 0-2.32-.59-4.03-2.3-1.71-1.71-2.32-4.01-.61-2.3-.03-4.59 .59-2.3 2.32-3.99 1.74-1.69 4.04-2.31 2.29-.59 4.59 0 2.3.62 4.03 2.31l2.72-2.81zM12.5 8v4.23l3.5 2.11-.72 1.22-4.28-2.56v-5z';
const documentSearch =
  'M14 2h-8q-.84 0-1.43.6-.57.59-.57 1.4v16q0 .81.57 1.4 .59.6 1.43.6h7q-.62-.39-1.12-.88-.49-.5-.88-1.12h-5v-16h7v5h5v1.17q1.12.24 2 .83v-3zM20.3 18.89q.65-1.03.7-2.23 .05-1.19-.5-2.27-.58-1.08-1.61-1.71-1.03-.63-2.23-.68-1.19-.05-2.27.5-1.08.58-1.71 1.59-.63 1-.68 2.22-.05 1.22.5 2.28 .58 1.05 1.63 1.73 1.06.68 2.37.68 1.27 0 2.39-.7l3.11 3.09 1.39-1.39zM16.5 19q-1.03 0-1.76-.74-.74-.73-.74-1.76 0-1.03.74-1.76 .73-.74 1.76-.74 1.03 0 1.76.74 .74.73.74 1.76 0 1.03-.74 1.76-.73.74-1.76.74z';
const personPin =
  'M12 4q1.36 0 2.5.66 1.16.68 1.84 1.84 .66 1.14.66 2.5 0 1.97-1.72 5-1.28 2.31-3.28 4.89-2-2.58-3.28-4.89-1.72-3.03-1.72-5 0-1.36.66-2.5 .68-1.16 1.84-1.84 1.14-.66 2.5-.66zM12 2q-1.92 0-3.5.95-1.61.94-2.55 2.55-.95 1.58-.95 3.5 0 1.78 1.09 4.22 .91 1.97 2.41 4.22 1.11 1.64 2.42 3.28l1.08 1.28 1.08-1.28q1.31-1.64 2.42-3.28 1.5-2.25 2.41-4.22 1.09-2.44 1.09-4.22 0-1.92-.95-3.5-.94-1.61-2.55-2.55-1.58-.95-3.5-.95zM12 10q1.27 0 2.5.5 1.5.61 1.5 1.5v.14q-.77.89-1.8 1.36-1.03.5-2.2.5-1.17 0-2.2-.5-1.03-.47-1.8-1.36v-.14q0-.89 1.5-1.5 1.23-.5 2.5-.5zM12 9q-.84 0-1.43-.59-.57-.58-.57-1.41 0-.81.57-1.4 .59-.6 1.43-.6 .84 0 1.43.6 .57.59.57 1.4 0 .83-.57 1.41-.59.59-1.43.59z';
const phone =
  'M20 15.5q-1.95 0-3.59-.59h-.33q-.38 0-.66.28l-2.2 2.2q-2.16-1.12-3.87-2.84-1.71-1.71-2.74-3.77l2.2-2.2q.24-.19.28-.47 .05-.28-.09-.52-.5-1.82-.5-3.59 0-.39-.32-.7-.3-.3-.68-.3h-3.5q-.39 0-.7.3-.3.31-.3.7 0 4.62 2.3 8.56 2.25 3.89 6.14 6.14 3.94 2.3 8.56 2.3 .39 0 .7-.3 .3-.31.3-.7v-3.5q0-.38-.3-.68-.31-.32-.7-.32zM5 5h1.5q.11 1.09.5 2.59l-1.19 1.22q-.65-2.01-.81-3.81zM19 19q-1.8-.16-3.81-.81l1.22-1.19q1.59.39 2.59.39z';
const rupee =
  'M8 3h10l-1 2h-3.27q.77.91 1.08 2h3.19l-1 2h-2q-.19 1.92-1.55 3.33-1.36 1.4-3.23 1.64v.03h-.72l6 7h-2.5l-6-7v-2h2.5q1.33 0 2.31-.87 .99-.86 1.13-2.13h-5.94l1-2h4.66q-.43-.91-1.27-1.45-.84-.55-1.89-.55h-2.5z';

/** A 24-point icon in the colour of its menu entry. */
const icon = (d: string, viewBox?: string): Drawing =>
  function MenuIcon({ iconColor, ...drawing }) {
    return <SVG d={d} width={24} height={24} viewBox={viewBox} color={iconColor} {...drawing} />;
  };

/** An icon that keeps the text colour while its menu entry is in focus. */
const plainIcon = (d: string): Drawing =>
  function PlainMenuIcon() {
    return <SVG d={d} width={24} height={24} />;
  };

/** Two clipboards, one leaning behind the other. */
function BlankMasterSearch({ iconColor: _, ...drawing }: Props) {
  const { buttonBackground, secondaryBackground, secondaryView } = useThemeColors();
  const clip = (
    <>
      <Rect x={-22} y={-8} width={44} height={16} rx={5} fill={buttonBackground} />
      <Circle cy={-9} r={10} fill={buttonBackground} />
      <Circle cy={-9} r={4.5} fill={secondaryBackground} />
    </>
  );
  const lines = 'M-32 30h40M-32 48h64M-32 66h64M-32 84h28';
  return (
    <Svg aria-hidden width={166} height={162} viewBox="0 0 166 162" fill="none" {...drawing}>
      <G transform="translate(50 40) rotate(-14)">
        <Rect x={-46} width={92} height={112} rx={10} fill={secondaryBackground} />
        {clip}
      </G>
      <G transform="translate(110 36)">
        <Rect x={-48} width={96} height={116} rx={10} fill={secondaryView} />
        <Path d={lines} stroke={secondaryBackground} strokeWidth={6} strokeLinecap="round" />
        {clip}
      </G>
    </Svg>
  );
}

/** A form on a disc, under a magnifier that reaches over the disc's edge. */
function UpdateblankWall({ iconColor: _, ...drawing }: Props) {
  const { buttonBackground, primaryBackground, secondaryView } = useThemeColors();
  return (
    <Svg aria-hidden width={156} height={156} viewBox="0 0 156 156" fill="none" {...drawing}>
      <Circle cx={72} cy={72} r={72} fill={secondaryView} />
      <Rect x={38} y={28} width={68} height={88} rx={8} fill={primaryBackground} />
      <Rect x={48} y={40} width={20} height={20} rx={4} fill={secondaryView} />
      <Path
        d="M78 44h18M78 56h12M50 74h44M50 87h44M50 100h22"
        stroke={secondaryView}
        strokeWidth={5}
        strokeLinecap="round"
      />
      <Circle cx={108} cy={108} r={21} fill={primaryBackground} />
      <Path
        d="M124 124l23 23M129 108a21 21 0 1 1-42 0 21 21 0 1 1 42 0"
        stroke={buttonBackground}
        strokeWidth={8}
        strokeLinecap="round"
      />
    </Svg>
  );
}

function MapPined({ iconColor, ...drawing }: Props) {
  const { buttonBackground } = useThemeColors();
  return (
    <SVG
      d={personPin}
      width={20}
      height={21}
      viewBox="0 0 24 24"
      color={iconColor || buttonBackground}
      {...drawing}
    />
  );
}

function MergeDataBlankWall({ iconColor: _, ...drawing }: Props) {
  return (
    <Svg aria-hidden width={96} height={96} viewBox="0 0 96 96" fill="none" {...drawing}>
      <Circle cx={48} cy={48} r={48} fill="#1F1F1F" />
      <Path d={documentSearch} transform="translate(36 36)" fill="#8F8B86" />
    </Svg>
  );
}

function DefaultPic() {
  return <Image aria-hidden source={AppImages.defaultProfPic} style={{ width: 44, height: 44 }} />;
}

/** Icons by the names that the menu's records carry, and the pictures of empty screens. */
export const Use_Icons: Record<string, Drawing> = {
  Statistics: icon(AppImages.Statistics),
  Datum: icon(AppImages.Datum),
  Stagnant: icon(AppImages.Stagnant),
  Defaulterlist: icon(AppImages.DefaulterList),
  PrintMonitor: icon(AppImages.PrintMonitor),
  RevApprovals: icon(AppImages.ReviewData),
  Update: icon(AppImages.Update),
  Mastersearch: icon(AppImages.MasterSearch),
  FindDetail: icon(AppImages.MasterSearch),
  KXNF: icon(AppImages.KXNF),
  Profile: icon(AppImages.KXNF),
  view_notifications: icon(AppImages.Notification),
  manage_view_permissions: icon(AppImages.Notification),
  KX2_0: icon(AppImages.KX20),
  KX3_0: icon(AppImages.KX30),
  MergeFC: icon(AppImages.MergeFC),
  ManageUser: icon(AppImages.ManageUsers),
  WorkHistory: icon(AppImages.WorkHistory),
  point_of_contact: icon(AppImages.PointOfContact),
  merge_data: icon(AppImages.MergeData, '-3 -3 24 24'),
  global_wishlists: icon(AppImages.GlobalWL, '0 0 20 20'),
  razi: icon(phone),

  FindDetailsWishlist: plainIcon(documentSearch),
  NamesToupdate: plainIcon(clock),
  create_notifications: plainIcon(bellWithPlus),
  ObletRegister: plainIcon(books),
  ritwiki_account: plainIcon(rupee),
  prvrt_account: plainIcon(rupee),
  settlement: plainIcon(rupee),
  vod_unsettled: plainIcon(rupee),
  mandir_bill_unsettled: plainIcon(rupee),

  BlankMasterSearch,
  UpdateblankWall,
  MapPined,
  DefaultPic,
  MergeDataBlankWall,
};
