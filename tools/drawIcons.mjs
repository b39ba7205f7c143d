// Draws the icons of the page and of the desktop program from the mark in app/public/favicon.svg, after it changed:
// `node tools/drawIcons.mjs`.
import { readFileSync, writeFileSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { findChromium } from './prepare.mjs';

const FOLDER = 'desktop/host/resources';
const mark = readFileSync('app/public/favicon.svg', 'utf8');
const cut = (svg, box) => svg.replace('viewBox="0 0 64 64"', `viewBox="${box}"`);

// The ring would vanish at the 16 pixels of a menu bar.
const strong = mark.replace('stroke-width="4"', 'stroke-width="5.5"');
// Without its tile, set on the pixels of a 16 pixel icon. The grey is seen on a dark panel as on a light one; macOS takes
// the shape alone.
const outline = cut(strong, '9 9.125 46 46')
  .replace(/<rect[^>]*>/, '')
  .replaceAll('#fff', '#8a8a8a');
// macOS programs leave a margin around their tile.
const withMargin = cut(mark, '-7.75 -7.75 79.5 79.5');

// What macOS calls each size in its icon file.
const MAC_SIZES = { ic11: 32, ic12: 64, ic07: 128, ic13: 256, ic08: 256, ic14: 512, ic09: 512, ic10: 1024 };
const WINDOWS_SIZES = [16, 24, 32, 48, 64, 128, 256];

const browser = await chromium.launch({
  executablePath: findChromium(),
  args: process.getuid?.() === 0 ? ['--no-sandbox'] : [], // root cannot start it otherwise
});
const page = await browser.newPage();

/** A square picture of `size` pixels, as PNG. */
async function draw(svg, size) {
  await page.setViewportSize({ width: size, height: size });
  await page.setContent(`<style>* { margin: 0 } svg { display: block; width: 100vw; height: 100vh }</style>${svg}`);
  return page.screenshot({ omitBackground: true });
}

function macIcons(pictures) {
  const parts = pictures.map(([type, png]) => {
    const head = Buffer.alloc(8);
    head.write(type);
    head.writeUInt32BE(8 + png.length, 4);
    return Buffer.concat([head, png]);
  });
  const head = Buffer.alloc(8);
  head.write('icns');
  head.writeUInt32BE(8 + Buffer.concat(parts).length, 4);
  return Buffer.concat([head, ...parts]);
}

function windowsIcons(pictures) {
  const head = Buffer.alloc(6 + 16 * pictures.length);
  head.writeUInt16LE(1, 2);
  head.writeUInt16LE(pictures.length, 4);
  let start = head.length;
  pictures.forEach(([size, png], index) => {
    const at = 6 + 16 * index;
    head.writeUInt8(size % 256, at); // 0 stands for 256
    head.writeUInt8(size % 256, at + 1);
    head.writeUInt16LE(1, at + 4);
    head.writeUInt16LE(32, at + 6);
    head.writeUInt32LE(png.length, at + 8);
    head.writeUInt32LE(start, at + 12);
    start += png.length;
  });
  return Buffer.concat([head, ...pictures.map(([, png]) => png)]);
}

const save = (name, content) => writeFileSync(`${FOLDER}/${name}`, content);
writeFileSync('app/public/favicon.png', await draw(mark, 64)); // browsers are quicker with it than with the drawing
save('icon.png', await draw(mark, 512));
save('icon-menubar.png', await draw(outline, 64));
save('icon-menubar-running.png', await draw(strong, 64));

const mac = [];
for (const [type, size] of Object.entries(MAC_SIZES)) mac.push([type, await draw(withMargin, size)]);
save('icon.icns', macIcons(mac));
const windows = [];
for (const size of WINDOWS_SIZES) windows.push([size, await draw(mark, size)]);
save('icon.ico', windowsIcons(windows));
await browser.close();
