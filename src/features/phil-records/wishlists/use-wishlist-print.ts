import { cancelled } from '@/api/api-error';
import { failureText } from '@/api/failures';
import { showNotice } from '@/common/notice';
import type { Area } from '@/shared-views/areas/records';
import { philColumns } from '@/shared-views/exports/phil-columns';
import { useExport } from '@/shared-views/exports/use-export';

import { fetchToPrint } from '../queries';
import { fileNameOf, type PhilWishlist } from '../records';

const FAVOURITES = 'Wishlist favourites';
const ROWS_PER_PAGE = 10;

/** Prints all records of a wishlist, or without one the favourites. */
export function useWishlistPrint(area: Area, canPrint: boolean) {
  const { offer, layers } = useExport(canPrint ? ['pdf'] : []);

  async function load(wishlist?: PhilWishlist) {
    try {
      return await fetchToPrint(area, wishlist);
    } catch (failure) {
      showNotice('Error', `Failed to download PDF: ${failureText(failure)}`);
      throw cancelled();
    }
  }

  const print = (wishlist?: PhilWishlist) =>
    offer?.(async () => {
      const rows = await load(wishlist);
      const title = wishlist?.title ?? FAVOURITES;
      const rowsPerPage = wishlist ? ROWS_PER_PAGE : rows.length;
      return {
        title,
        fileName: fileNameOf(title),
        undated: true,
        columns: philColumns,
        rows,
        rowsPerPage,
      };
    });
  return { print, layers };
}
