import { EventEmitter } from 'node:events';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { MenuItem, Tray as ElectronTray } from '../host/platform.ts';
import type { StandInImage } from './nativeImage.ts';
import { type Description, openSessionBus, type SessionBus } from './sessionBus.ts';
import { TrayMenu } from './trayMenu.ts';

const WATCHER = 'org.kde.StatusNotifierWatcher';
const DESCRIPTION: Description = {
  name: 'org.kde.StatusNotifierItem',
  methods: { Activate: ['ii', ''], SecondaryActivate: ['ii', ''], ContextMenu: ['ii', ''], Scroll: ['is', ''] },
  signals: { NewIcon: [''], NewToolTip: [''] },
  properties: {
    Category: 's',
    Id: 's',
    Title: 's',
    Status: 's',
    WindowId: 'i',
    IconName: 's',
    ToolTip: '(sa(iiay)ss)',
    ItemIsMenu: 'b',
    Menu: 'o',
  },
};

let count = 0;

/** An icon in the desktop's panel. Without a panel there is none, as in Electron. */
export class Tray extends EventEmitter implements ElectronTray {
  readonly #name = `org.kde.StatusNotifierItem-${process.pid}-${++count}`;
  /** Panels read the icon from a file, and read it again only under another name. */
  readonly #folder = mkdtempSync(join(tmpdir(), 'tray-'));
  #icons = 0;
  /** Each icon has a connection of its own, by whose end the panel knows that it has gone. */
  readonly #bus: SessionBus | undefined = openSessionBus();
  readonly #menu = this.#bus && new TrayMenu(this.#bus, '/Menu');
  readonly #item = Object.assign(new EventEmitter(), {
    Category: 'ApplicationStatus',
    Id: this.#name,
    Title: '',
    Status: 'Active',
    WindowId: 0,
    IconName: '',
    ToolTip: ['', [], '', ''],
    ItemIsMenu: false,
    Menu: '/Menu',
    Activate: () => void this.emit('click'),
    SecondaryActivate() {},
    ContextMenu: () => void this.emit('right-click'),
    Scroll() {},
  });

  constructor(image: StandInImage) {
    super();
    process.once('exit', () => rmSync(this.#folder, { recursive: true, force: true }));
    this.setImage(image);
    if (this.#bus) void this.#show(this.#bus).catch(() => {}); // there is no panel
  }

  setImage({ png }: StandInImage): void {
    const file = join(this.#folder, `${++this.#icons}.png`);
    if (png.length > 0) writeFileSync(file, png);
    this.#item.IconName = png.length > 0 ? file : '';
    this.#item.emit('NewIcon');
  }

  setToolTip(text: string): void {
    this.#item.ToolTip = ['', [], text, ''];
    this.#item.emit('NewToolTip');
  }

  setContextMenu({ items }: { items: MenuItem[] }): void {
    this.#menu?.show(items);
  }

  destroy(): void {
    this.#bus?.close();
  }

  async #show(bus: SessionBus): Promise<void> {
    bus.offer(this.#item, '/StatusNotifierItem', DESCRIPTION);
    await bus.own(this.#name);
    await bus.call({
      destination: WATCHER,
      path: '/StatusNotifierWatcher',
      interface: WATCHER,
      member: 'RegisterStatusNotifierItem',
      signature: 's',
      body: [this.#name],
    });
  }
}
