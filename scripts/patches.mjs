// Mends faults of packages by the diffs in patches/, of one file each. npm runs this at the end of an installation.
import { readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const PATCHES = new URL('../patches/', import.meta.url);

/** One side of a hunk: the lines that only it has, and those around them. */
function side(hunk, sign, endOfLine) {
  const lines = hunk.split('\n').filter((line) => line.startsWith(sign) || line.startsWith(' '));
  return lines.map((line) => line.slice(1) + endOfLine).join('');
}

/** What is mended already stays as it is. */
export function patchPackages() {
  for (const name of readdirSync(PATCHES)) {
    const [head, ...hunks] = readFileSync(new URL(name, PATCHES), 'utf8').split(/^@@.*\n/m);
    const file = fileURLToPath(new URL(`../${/^\+\+\+ b\/(.*)$/m.exec(head)[1]}`, import.meta.url));
    const found = readFileSync(file, 'utf8');
    const endOfLine = found.includes('\r\n') ? '\r\n' : '\n';
    let text = found;
    for (const hunk of hunks) {
      const [before, after] = [side(hunk, '-', endOfLine), side(hunk, '+', endOfLine)];
      if (text.includes(after)) continue;
      if (!text.includes(before)) throw new Error(`patches/${name} no longer fits: has the package mended its fault?`);
      text = text.replace(before, () => after);
    }
    if (text === found) continue;
    // A new file: other copies of the project may share the old one.
    writeFileSync(`${file}.new`, text);
    renameSync(`${file}.new`, file);
  }
}

if (process.argv[1] === fileURLToPath(import.meta.url)) patchPackages();
