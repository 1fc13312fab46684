import { inflateSync } from 'node:zlib';

/**
 * The text of each page of a PDF that Chromium wrote. Blanks are left out, since a line may break
 * at any of them.
 */
export function pdfPages(pdf: Buffer) {
  const objects = new Map(
    Array.from(
      pdf.toString('latin1').matchAll(/^(\d+) 0 obj\n([^]*?)\nendobj$/gm),
      ([, id, content]) => [id, content],
    ),
  );
  const stream = (id: string) => {
    const [, length, data] = /\/Length (\d+)[^]*?stream\n([^]*)/.exec(objects.get(id)!)!;
    return inflateSync(Buffer.from(data.slice(0, Number(length)), 'latin1')).toString('latin1');
  };
  const fonts = new Map<string, Map<number, string>>();
  for (const [id, content] of objects) {
    const table = /\/ToUnicode (\d+) 0 R/.exec(content);
    if (table) fonts.set(id, readCharacters(stream(table[1])));
  }
  return [...objects.values()]
    .map((content) => /\/Type \/Page\n[^]*\/Contents (\d+) 0 R/.exec(content))
    .filter((page) => page !== null)
    .map(([, content]) => readText(stream(content), fonts).replace(/[\s\0]/g, ''));
}

const utf16 = (hex: string) => Buffer.from(hex, 'hex').swap16().toString('utf16le');

/** The characters of a font's glyphs. The table lists them one by one and in ranges. */
function readCharacters(table: string) {
  const characters = new Map<number, string>();
  for (const [, glyph, character] of table.matchAll(/^<(\w+)> <(\w+)>$/gm)) {
    characters.set(parseInt(glyph, 16), utf16(character));
  }
  for (const [, ...run] of table.matchAll(/^<(\w+)> <(\w+)> <(\w+)>$/gm)) {
    const [first, last, character] = run.map((hex) => parseInt(hex, 16));
    for (let glyph = first; glyph <= last; glyph += 1) {
      characters.set(glyph, String.fromCodePoint(character + glyph - first));
    }
  }
  return characters;
}

/** Joined letters (ligatures) come with their text, which is read in place of their glyphs. */
function readText(content: string, fonts: Map<string, Map<number, string>>) {
  let text = '';
  let font = new Map<number, string>();
  let told = false;
  const steps = /\/F(\d+) \S+ Tf|<(\w+)> Tj|ActualText <FEFF(\w*)>|EMC/g;
  for (const [, fontId, glyphs, joined] of content.matchAll(steps)) {
    if (fontId) font = fonts.get(fontId) ?? new Map();
    else if (joined !== undefined) text += utf16(joined);
    else if (glyphs && !told) {
      text += glyphs.replace(/..../g, (glyph) => font.get(parseInt(glyph, 16)) ?? '');
    }
    if (!fontId && !glyphs) told = joined !== undefined;
  }
  return text;
}
