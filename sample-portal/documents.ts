/*
 * Makes small PDF, Word and ZIP files by hand from lines of text. An area registers lines under a
 * key, and findDocument builds the file at each request, so changed lines show at once. The ending
 * of the key chooses the format: ".pdf" gives a PDF and anything else a Word document, which is a
 * ZIP archive of three XML files. In both formats the first line is the title.
 */
import { Buffer } from 'node:buffer'
import { crc32 } from 'node:zlib'

/** Documents to open or print. An area sets their lines: `documents.set('contract/lump.pdf', ['买卖合同', '第一条 …'])`. */
export const documents = new Map<string, readonly string[]>()

export function findDocument(key: string): { type: string; file: Blob } | undefined {
  const lines = documents.get(key)
  if (!lines)
    return undefined
  return key.endsWith('.pdf')
    ? { type: 'application/pdf', file: new Blob([writePdf(lines)]) }
    : { type: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document', file: new Blob([writeWord(lines)]) }
}

/**
 * Wraps by count: 90 characters give pieces of 42, 42 and 6. The "u" flag keeps surrogate pairs
 * whole, and an empty line gives one empty piece, so it still takes up space.
 */
const inPieces = (line: string, length: number) => line.match(new RegExp(`.{1,${length}}`, 'gu')) ?? ['']

/** One page. The Chinese font isn't in the file: PDF readers have it or use a similar one. */
function writePdf([title = '', ...lines]: readonly string[]): Uint8Array<ArrayBuffer> {
  // The font's encoding reads two bytes per character, high byte first, hence the swap: "A"
  // becomes <0041>. Hex also spares escaping brackets.
  const hex = (text: string) => `<${Buffer.from(text, 'utf16le').swap16().toString('hex')}>`
  const text = [`BT /F 20 Tf 60 770 Td ${hex(title)} Tj /F 11 Tf 0 -20 Td`, ...lines.flatMap(line => ['0 -10 Td', ...inPieces(line, 42).map(piece => `0 -18 Td ${hex(piece)} Tj`)]), 'ET'].join('\n')
  const parts = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Resources<</Font<</F 4 0 R>>>>/Contents 6 0 R>>',
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UCS2-H/DescendantFonts[5 0 R]>>',
    '<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 2>>/DW 1000>>',
    `<</Length ${text.length}>>stream\n${text}\nendstream`,
  ]
  let file = '%PDF-1.4\n'
  // An object's number is its position plus one, so reordering the parts breaks references such as
  // "2 0 R". The table needs byte offsets; string length serves because the file holds one-byte
  // characters throughout. The first object starts at 9, after the header, and each table entry
  // must be exactly 20 bytes.
  const starts = parts.map((part, i) => {
    const start = file.length
    file += `${i + 1} 0 obj${part}endobj\n`
    return `${String(start).padStart(10, '0')} 00000 n \n`
  })
  // file.length is read before the text is appended, so it is the offset of "xref". The extra
  // entry is object 0, which the format requires.
  file += `xref\n0 ${parts.length + 1}\n0000000000 65535 f \n${starts.join('')}trailer<</Size ${parts.length + 1}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF`
  return new Uint8Array(Buffer.from(file, 'latin1'))
}

function writeWord(lines: readonly string[]): Uint8Array<ArrayBuffer> {
  const escaped = (text: string) => text.replace(/[<&>]/g, character => `&#${character.charCodeAt(0)};`)
  const paragraphs = lines.map((line, i) => `<w:p><w:r><w:rPr>${i ? '' : '<w:b/>'}<w:sz w:val="${i ? 24 : 36}"/></w:rPr><w:t>${escaped(line)}</w:t></w:r></w:p>`)
  const head = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'
  const office = 'http://schemas.openxmlformats.org'
  return zip({
    '[Content_Types].xml': `${head}<Types xmlns="${office}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/word/document.xml" ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/></Types>`,
    '_rels/.rels': `${head}<Relationships xmlns="${office}/package/2006/relationships"><Relationship Id="r1" Type="${office}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/></Relationships>`,
    'word/document.xml': `${head}<w:document xmlns:w="${office}/wordprocessingml/2006/main"><w:body>${paragraphs.join('')}</w:body></w:document>`,
  })
}

/** A ZIP archive without compression. */
function zip(files: Record<string, string>): Uint8Array<ArrayBuffer> {
  const bodies: Buffer[] = []
  const entries: Buffer[] = []
  let offset = 0
  for (const [name, text] of Object.entries(files)) {
    const content = Buffer.from(text)
    // These 26 bytes are the same in a file's local header and its directory entry, so one buffer
    // serves both. Bytes left at 0 mean no flags and no compression, which is why both sizes are
    // equal.
    const fields = Buffer.alloc(26)
    fields.writeUInt16LE(20)
    fields.writeUInt16LE(0x21, 8) // 1 January 1980
    fields.writeUInt32LE(crc32(content), 10)
    fields.writeUInt32LE(content.length, 14)
    fields.writeUInt32LE(content.length, 18)
    // Counts characters as bytes, so names must be ASCII.
    fields.writeUInt16LE(name.length, 22)
    const entry = Buffer.alloc(14)
    entry.writeUInt32LE(offset, 10)
    entries.push(Buffer.from('PK\x01\x02\x14\x00', 'latin1'), fields, entry, Buffer.from(name))
    bodies.push(Buffer.from('PK\x03\x04', 'latin1'), fields, Buffer.from(name), content)
    // 30 is the local header: 4 bytes of signature and the 26 shared ones. A name of 11 and a
    // content of 100 move the next file 141 bytes on.
    offset += 30 + name.length + content.length
  }
  const directory = Buffer.concat(entries)
  const end = Buffer.alloc(22)
  end.write('PK\x05\x06', 'latin1')
  end.writeUInt16LE(Object.keys(files).length, 8)
  end.writeUInt16LE(Object.keys(files).length, 10)
  end.writeUInt32LE(directory.length, 12)
  // After the loop, offset is the total length of the bodies, which is where the directory begins.
  end.writeUInt32LE(offset, 16)
  return new Uint8Array(Buffer.concat([...bodies, directory, end]))
}
