import { fileName } from './file-name';
import { escapeHtml, htmlPage } from './html';
import { LOGO, QR_CODE, WEB_ADDRESS } from './report-card-pictures';
import { sharePdf } from './share';

/** A worker's figures, as the service sends them. */
export type ReportCardRecord = {
  RitwikName: string;
  RitwikCode: string;
  TotalDiksha: number;
  TotalActive: number;
  TotalInctive: number;
  ActivePerct?: number | string | null;
};

/** "12.50%", or null if the service doesn't send the figure. */
export function activeShare({ ActivePerct }: ReportCardRecord) {
  const share = parseFloat(String(ActivePerct));
  return Number.isNaN(share) ? null : `${share.toFixed(2)}%`;
}

/** The certificate's text in one language. */
export type ReportCardText = { certHeader: string; certContent: string };

/** Makes a worker's report card and opens the share sheet on it. */
export const shareReportCard = (record: ReportCardRecord, text: ReportCardText) =>
  sharePdf(
    () => reportCardHtml(record, text),
    fileName(`Report card ${record.RitwikName}`, '.pdf'),
  );

const STYLES = `
@page { margin: 0 }
.card { display: flex; align-items: center; width: 1122px; min-height: 100vh; background: #fff; color: #101010; font-family: Inter, sans-serif }
.panel { display: flex; flex-direction: column; justify-content: space-between; min-height: 674px }
.left { width: 49.8%; padding: 56px }
.line { width: 0.2%; align-self: stretch; border-left: 2px dashed #dbd5ce }
.right { position: relative; width: 50%; padding: 40px }
h1 { margin: 0; font-size: 20px; text-align: center }
.code { display: table; margin: 12px auto 48px; padding: 0 16px; border-radius: 14px; background: #101010; color: #fff; font-size: 13px; font-weight: 500; line-height: 28px }
.figures { border-radius: 4px; background: #f8f8f8; overflow: hidden }
.figure { display: flex; align-items: center; height: 48px; padding: 0 16px; border: 1px solid #d2d2d2; background: #efefef }
.figure span { width: 80%; color: #474440; font-size: 13px }
.figure b { width: 20%; font-size: 15px; text-align: right }
.qr { width: 148px; height: 149px; margin: 0 auto 48px }
.caption { color: #8f8b86; text-align: center }
.content { margin-top: 52px; font-size: 13px; line-height: 175%; text-align: justify; white-space: pre-line }
.logo { position: absolute; inset: 0; display: flex; align-items: center; justify-content: center; opacity: 0.08 }
.logo svg { width: 70% }`;

function reportCardHtml(record: ReportCardRecord, { certHeader, certContent }: ReportCardText) {
  const { RitwikName, RitwikCode, TotalDiksha, TotalActive } = record;
  const share = activeShare(record);
  if (!share) throw new Error('the active percentage is missing');
  return htmlPage(
    `Report card ${RitwikName}`,
    STYLES,
    `<div class="card">
<div class="panel left">
<div>
<h1>${escapeHtml(RitwikName)}</h1>
<div class="code">${escapeHtml(RitwikCode)}</div>
<div class="figures">
${figure('Total diksha', TotalDiksha)}
${figure('No. of people doing Istavrity as per KX', TotalActive)}
${figure('Active percentage', share)}
</div>
</div>
<div>
<div class="qr">${QR_CODE}</div>
<div class="caption">${WEB_ADDRESS}</div>
</div>
</div>
<div class="line"></div>
<div class="panel right">
<div>
<h1>${escapeHtml(certHeader)}</h1>
<div class="content">${escapeHtml(certContent)}</div>
</div>
<div class="caption">${WEB_ADDRESS}</div>
<div class="logo">${LOGO}</div>
</div>
</div>`,
  );
}

const figure = (label: string, value: unknown) =>
  `<div class="figure"><span>${label}</span><b>${escapeHtml(value)}</b></div>`;
