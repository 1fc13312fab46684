import type { Area } from '@/shared-views/areas/records';
import { philColumns } from '@/shared-views/exports/phil-columns';
import { awaitPdfData } from '@/shared-views/exports/share';
import { useExport } from '@/shared-views/exports/use-export';

import { fileNameOf, type PhilWishlist } from '../records';
import { fetchListed } from './queries';

const FAVOURITES = 'Wishlist favourites';
const ROWS_PER_PAGE = 10;

/** Prints all records of a wishlist; without a wishlist, the favourites. */
export function useWishlistPrint(area: Area, canPrint: boolean) {
  const { startExport, layers } = useExport(canPrint ? ['pdf'] : []);

  const print = (wishlist?: PhilWishlist) =>
    startExport?.(async (signal) => {
      const rows = await awaitPdfData(fetchListed(area, wishlist, signal));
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
