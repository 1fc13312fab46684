import type { Area } from '@/shared-views/areas/records';

/** How many members and wishlists an area has. */
export type AreaFigures = {
  total_active_count?: number | null;
  total_inactive_count?: number | null;
  total_stagnant_data?: number | null;
  total_defaulter_count?: number | null;
  total_wishlists_count?: number | null;
  fw_completed?: number | null;
};

/** The figures of one state, of one district, or of one PIN code. */
export type StagnantCountRow = Area & AreaFigures;

export type Serial = string | number;

/** A member whose visits can be recorded, in whichever list he was found. */
export type VisitedMember = {
  SL_NO: Serial;
  dikshyarthi_name?: string | null;
  state_name?: string | null;
  district_name?: string | null;
  pin?: string | null;
  /** 1 once the signed-in worker has visited him. */
  isVisitedByMe?: number | null;
  /** How many workers have visited him. */
  visit_count?: number;
};

/** The rows after the signed-in worker has visited a member. Each worker counts once. */
export const withVisit = <Row extends VisitedMember>(rows: Row[], serial: Serial) =>
  rows.map((row) =>
    row.SL_NO === serial && !Number(row.isVisitedByMe)
      ? { ...row, isVisitedByMe: 1, visit_count: (row.visit_count ?? 0) + 1 }
      : row,
  );

/** What a visitor can report; with ADDRESS_CHANGED he gives the new address. */
export type FeedbackCategory = {
  /** Comes as a number or as text: compare it by value. */
  feedbackCd: number | string;
  feedbackMsg: string;
};

/** A wishlist that the workers of a district share. */
export type StagnantWishlist = {
  id: number;
  title: string;
  state?: string;
  district?: string;
  pincode?: string | null;
  item_count?: number | null;
  /** The creator's user id. */
  wishlistCreatedBy?: number | string;
  wishlistCreatedByName?: string | null;
  createdDate?: string | null;
  isPinned?: boolean;
};

/** Which members of the wishlists are shown, each kind with the service's query for it. */
export const wishlistKinds = {
  all: { title: 'All', query: {} },
  defaulter: { title: 'Defaulters', query: { viewType: 'defaulters' } },
  updated: { title: 'Updated', query: { recordStatus: 'updated' } },
  not_updated: { title: 'Not updated', query: { recordStatus: 'notUpdated' } },
} as const;

export type WishlistKind = keyof typeof wishlistKinds;

export type WishlistsOf = { area: Area; kind?: WishlistKind };

export type MembersOf = WishlistsOf & { wishlist: Pick<StagnantWishlist, 'id' | 'title'> };

export type VisitsOf = {
  member: VisitedMember;
  /** The user's rights in the member's area, on the page that opened this one. */
  permissions: string[];
};
