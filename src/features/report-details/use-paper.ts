import type { ExportDescriptor } from '@/shared-views/exports/descriptor';
import { useExport } from '@/shared-views/exports/use-export';

/** A table without its rows. */
export type Paper<Row extends object> = Pick<
  ExportDescriptor<Row>,
  'title' | 'columns' | 'fileName' | 'undated'
> & { styles?: string };

/** Makes a PDF of the rows that have come so far, where there is a paper for them. */
export function usePaper<Row extends object>(rows: Row[], paper: Paper<Row> | undefined) {
  const { offer, layers } = useExport(['pdf']);

  const print = () =>
    offer?.(() => {
      if (!paper || !rows.length) throw new Error('No data available to export');
      return { ...paper, rows };
    });

  return { print: paper && print, layers };
}
