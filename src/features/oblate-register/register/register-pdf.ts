import { saveLongPdf } from '@/platform/long-pdf';
import { fileName } from '@/shared-views/exports/file-name';
import { escapeHtml, htmlPage } from '@/shared-views/exports/html';
import { offerPdf } from '@/shared-views/exports/share';

import type { OblateRegisterRecord } from './records';

const TITLE = 'OBLATE REGISTER';

const columns: [heading: string, width: number, text: (item: OblateRegisterRecord) => unknown][] = [
  ['SL. No.', 55, ({ mk }) => mk ?? '--'],
  ['Dikshyarthi name', 140, ({ fn, ln }) => `${fn ?? '-'} ${ln ?? '-'}`],
  ['Guardian name', 140, ({ gfn, gln }) => `${gfn ?? '-'} ${gln ?? '-'}`],
  ['Initiation date', 70, ({ md }) => md ?? '--'],
  ['Pincode', 70, ({ pn }) => pn ?? '--'],
  ['Address', 240, ({ add, dn, st }) => `${add ?? '-'}, ${dn ?? '-'}, ${st ?? '-'}`],
];

const STYLES = `
h1 { margin: 0 0 12px; font-size: 20px; text-align: center }
table { table-layout: fixed }
th, td { border: 1px solid #ccc; padding: 4px 6px; text-align: left; vertical-align: top }
th { background: #f1f1f1; font-size: 11px }
td { font-size: 10px }`;

const headings = columns
  .map(([heading, width]) => `<th style="width: ${width}px">${heading}</th>`)
  .join('');

const line = (item: OblateRegisterRecord) =>
  `<tr>${columns.map(([, , text]) => `<td>${escapeHtml(text(item))}</td>`).join('')}</tr>`;

/** Shares these rows of the register as one PDF. */
export const shareRegister = (
  rows: OblateRegisterRecord[],
  owner: string,
  onProgress: (percentage: number) => void,
) =>
  offerPdf(async (check) => {
    if (!rows.length) throw new Error('No data provided');
    const html = (from: number, to: number) =>
      htmlPage(
        TITLE,
        STYLES,
        `${from === 0 ? `<h1>${TITLE}</h1>` : ''}
<table>
<thead><tr>${headings}</tr></thead>
<tbody>${rows.slice(from, to).map(line).join('\n')}</tbody>
</table>`,
      );
    const name = fileName(`${owner}_Oblates_${Date.now()}`, '.pdf');
    return saveLongPdf(rows.length, html, name, onProgress, check);
  });
