/** A heading with paragraphs and a table below it; either may be empty. */
export interface PdfSection {
  title: string;
  rows: readonly (readonly string[])[];
  lines: readonly string[];
  /** Of this table alone. Its columns are as wide as their texts need, and all of them begin at the left. */
  headings?: readonly string[];
  /** Without table headers the first row is the table's heading, unless this says that it is a row like the others. */
  firstRowIsPlain?: boolean;
}

export interface ReportContent {
  title: string;
  introLines: readonly string[];
  sections: readonly PdfSection[];
  /** Stands on every page, which may be read alone: whose report it is, and of which day. */
  footerLabel: string;
  /** The heading of every table in the document. */
  tableHeaders?: readonly string[];
}

/** Lays out a report on as many A4 pages as it needs; aside, since 2,000 rows keep a weak phone busy for a second. */
export async function buildReportPdf(content: ReportContent): Promise<Uint8Array<ArrayBuffer>> {
  const worker = new Worker(new URL('./report_worker.ts', import.meta.url), { type: 'module' });
  try {
    return await new Promise((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<Uint8Array<ArrayBuffer>>) => resolve(data);
      worker.onerror = () => reject(new Error('The report could not be laid out'));
      worker.postMessage(content);
    });
  } finally {
    worker.terminate();
  }
}
