import { savePdf } from './files';

const NUMBERS = `<style>@page { @bottom-right {
  content: 'Page ' counter(page) ' of ' counter(pages); font: 10px sans-serif
} }</style>`;

/** Opens the browser's own print page with the whole table. */
export const saveLongPdf = (
  lines: number,
  html: (from: number, to: number) => string,
  name: string,
  _onProgress: (percentage: number) => void,
  check: () => void,
) => savePdf(html(0, lines).replace('</head>', `${NUMBERS}</head>`), name, check);
