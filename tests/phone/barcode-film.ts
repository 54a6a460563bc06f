import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const LEFT = '0001101 0011001 0010011 0111101 0100011 0110001 0101111 0111011 0110111 0001011'.split(' ');
/** The first figure isn't drawn: it tells which of the six next ones are drawn mirrored. */
const MIRRORED = '000000 001011 001101 001110 010011 011001 011100 010101 010110 011010'.split(' ');

const inverse = (bars: string) => [...bars].map((bar) => (bar === '1' ? '0' : '1')).join('');

function barsOf(code: string): string {
  const figures = [...code].map(Number);
  const mirrored = MIRRORED[figures[0] ?? 0] ?? '';
  const left = figures.slice(1, 7).map((figure, i) => {
    const bars = LEFT[figure] ?? '';
    return mirrored[i] === '1' ? [...inverse(bars)].reverse().join('') : bars;
  });
  const right = figures.slice(7).map((figure) => inverse(LEFT[figure] ?? ''));
  return `101${left.join('')}01010${right.join('')}101`;
}

/** What the camera of the browser sees: a printed EAN-13 held still. Gives the arguments to start Chromium with. */
export function filmABarcode(code: string): string[] {
  const [width, height, bar] = [640, 480, 4];
  const bars = barsOf(code);
  const margin = Math.floor((width - bars.length * bar) / 2);
  const line = Buffer.alloc(width, 235);
  [...bars].forEach((dark, i) => {
    if (dark === '1') line.fill(16, margin + i * bar, margin + (i + 1) * bar);
  });
  const rows = Array.from({ length: height }, (_, y) => (y > 100 && y < 380 ? line : Buffer.alloc(width, 235)));
  const picture = Buffer.concat([Buffer.from('FRAME\n'), ...rows, Buffer.alloc((width * height) / 2, 128)]);
  const film = join(mkdtempSync(join(tmpdir(), 'pagelin-')), 'barcode.y4m');
  writeFileSync(
    film,
    Buffer.concat([Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\n`), picture, picture]),
  );
  return [
    '--use-fake-ui-for-media-stream',
    '--use-fake-device-for-media-stream',
    `--use-file-for-fake-video-capture=${film}`,
  ];
}
