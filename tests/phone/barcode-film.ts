import { mkdtempSync, renameSync, writeFileSync } from 'node:fs';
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

const [WIDTH, HEIGHT, BAR] = [640, 480, 4];
const [PAPER, INK] = [235, 16];

/** One picture of the film: the codes one under the other. */
function picture(codes: readonly string[]): Buffer {
  const rows = Array.from({ length: HEIGHT }, () => Buffer.alloc(WIDTH, PAPER));
  const band = HEIGHT / codes.length;
  codes.forEach((code, place) => {
    const bars = barsOf(code);
    const margin = Math.floor((WIDTH - bars.length * BAR) / 2);
    const line = Buffer.alloc(WIDTH, PAPER);
    [...bars].forEach((dark, i) => {
      if (dark === '1') line.fill(INK, margin + i * BAR, margin + (i + 1) * BAR);
    });
    rows.fill(line, Math.round((place + 0.2) * band), Math.round((place + 0.8) * band));
  });
  return Buffer.concat([Buffer.from('FRAME\n'), ...rows, Buffer.alloc((WIDTH * HEIGHT) / 2, 128)]);
}

const FILM = join(mkdtempSync(join(tmpdir(), 'pagelin-')), 'film.y4m');

/** For Chromium to take the film for its camera. */
export const FILM_AS_CAMERA = `--use-file-for-fake-video-capture=${FILM}`;

/**
 * What the camera sees from the next time it starts: printed EAN-13 codes, those of one picture for a while,
 * then those of the next, over and over.
 */
export function showTheCamera(...pictures: readonly (readonly string[])[]): void {
  const film = Buffer.concat([
    Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F2:1 Ip A1:1 C420jpeg\n`),
    // A film of one picture would stand still.
    ...(pictures.length > 1 ? pictures : [...pictures, ...pictures]).map(picture),
  ]);
  writeFileSync(`${FILM}.new`, film);
  renameSync(`${FILM}.new`, FILM);
}
