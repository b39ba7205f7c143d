import { EventEmitter } from 'node:events';
import { openSessionBus } from '#desktop/standin/sessionBus.ts';

const WATCHER = 'org.kde.StatusNotifierWatcher';
const NOTIFICATIONS = 'org.freedesktop.Notifications';
const BUS = 'org.freedesktop.DBus';

export interface ShownNotification {
  readonly title: string;
  readonly body: string;
  click(): void;
}

export interface DesktopServices {
  /** The menus of all icons in the panel, each as the texts that it shows and those of its submenus. */
  menus(): Promise<readonly (readonly string[])[]>;
  /** Clicks the entry that the last pattern finds in the submenu of the one before it. */
  choose(...path: readonly RegExp[]): Promise<void>;
  readonly notifications: readonly ShownNotification[];
}

interface Icon {
  /** The name of the program's connection. */
  readonly owner: string;
  readonly path: string;
}

/** As the bus gives it: [id, [[property, [signature, [value]]]], [[signature, [entry]]]]. */
type MenuEntry = readonly [
  id: number,
  properties: readonly (readonly [name: string, value: readonly [unknown, readonly [unknown]]])[],
  children: readonly (readonly [unknown, readonly [MenuEntry]])[],
];

/** Plays the desktop's panel and its notifications on the session bus, as every Linux program addresses them. */
export async function startDesktopServices(): Promise<DesktopServices> {
  const bus = openSessionBus()!;
  let icons: readonly Icon[] = [];
  const notifications: ShownNotification[] = [];

  const panel = {
    ProtocolVersion: 0,
    IsStatusNotifierHostRegistered: true,
    RegisteredStatusNotifierItems: [],
    /** Some programs name their connection, others the place of the icon on it. */
    RegisterStatusNotifierItem(item: string, { sender }: { readonly sender: string }): void {
      const path = item.startsWith('/') ? item : '/StatusNotifierItem';
      icons = [...icons, { owner: sender, path }];
    },
  };
  bus.offer(panel, '/StatusNotifierWatcher', {
    name: WATCHER,
    methods: { RegisterStatusNotifierItem: ['s', ''] },
    properties: {
      ProtocolVersion: 'i',
      IsStatusNotifierHostRegistered: 'b',
      RegisteredStatusNotifierItems: 'as',
    },
  });
  bus.subscribe(
    { path: '/org/freedesktop/DBus', interface: BUS, member: 'NameOwnerChanged' },
    (name: string, _, now) => {
      if (!now) icons = icons.filter(({ owner }) => owner !== name);
    },
  );

  const shower = Object.assign(new EventEmitter(), {
    GetCapabilities: () => ['actions', 'body'],
    GetServerInformation: () => ['tests', 'tests', '1', '1.2'],
    CloseNotification() {},
    Notify(_program: string, _replaced: number, _icon: string, title: string, body: string): number {
      const id = notifications.length + 1;
      const click = () => {
        shower.emit('ActionInvoked', id, 'default');
        shower.emit('NotificationClosed', id, 2);
      };
      notifications.push({ title, body, click });
      return id;
    },
  });
  bus.offer(shower, '/org/freedesktop/Notifications', {
    name: NOTIFICATIONS,
    signals: { ActionInvoked: ['us'], NotificationClosed: ['uu'] },
    methods: {
      Notify: ['susssasa{sv}i', 'u'],
      GetCapabilities: ['', 'as'],
      GetServerInformation: ['', 'ssss'],
      CloseNotification: ['u', ''],
    },
  });
  await Promise.all([bus.own(WATCHER), bus.own(NOTIFICATIONS)]);

  async function readMenu({ owner, path }: Icon) {
    const property = {
      destination: owner,
      path,
      interface: `${BUS}.Properties`,
      member: 'Get',
      signature: 'ss',
      body: ['org.kde.StatusNotifierItem', 'Menu'],
    };
    const [menu] = (await bus.call(property)) as [readonly [unknown, readonly [string]]];
    const at = { destination: owner, path: menu[1][0], interface: 'com.canonical.dbusmenu' };
    const layout = { ...at, member: 'GetLayout', signature: 'iias', body: [0, -1, []] };
    const [, entry] = (await bus.call(layout)) as [number, MenuEntry];
    return { at, entry };
  }

  return {
    notifications,
    menus: () =>
      Promise.all(icons.map(async (icon) => textsOf((await readMenu(icon)).entry).filter((text) => text !== ''))),
    async choose(...path) {
      for (const icon of icons) {
        const { at, entry } = await readMenu(icon);
        const chosen = path.reduce<MenuEntry | undefined>(
          (from, pattern) => from && childrenOf(from).find((child) => pattern.test(labelOf(child))),
          entry,
        );
        if (!chosen) continue;
        await bus.call({ ...at, member: 'Event', signature: 'isvu', body: [chosen[0], 'clicked', ['s', ''], 0] });
        return;
      }
      throw new Error(`No icon's menu has ${path.join(' > ')}`);
    },
  };
}

function childrenOf([, , children]: MenuEntry): MenuEntry[] {
  return children.map(([, [child]]) => child);
}

/** As a panel shows it: "_" marks the next letter, and "__" is a "_". */
function labelOf([, properties]: MenuEntry): string {
  const label = properties.find(([name]) => name === 'label')?.[1][1][0];
  return String(label ?? '').replace(/_(.)/g, '$1');
}

function textsOf(entry: MenuEntry): string[] {
  return [labelOf(entry), ...childrenOf(entry).flatMap(textsOf)];
}
