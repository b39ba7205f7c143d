import { EventEmitter } from 'node:events';
import type { MenuItem } from '../host/platform.ts';
import type { Description, SessionBus } from './sessionBus.ts';

/** A value with its signature, as D-Bus wants it where a record's values differ. */
type Variant = readonly [signature: string, value: unknown];
type Properties = readonly (readonly [name: string, value: Variant])[];
type Entry = readonly [id: number, properties: Properties, children: readonly Variant[]];

const DESCRIPTION: Description = {
  name: 'com.canonical.dbusmenu',
  signals: { LayoutUpdated: ['ui'] },
  properties: { Version: 'u', Status: 's', TextDirection: 's', IconThemePath: 'as' },
  methods: {
    GetLayout: ['iias', 'u(ia{sv}av)'],
    GetGroupProperties: ['aias', 'a(ia{sv})'],
    GetProperty: ['is', 'v'],
    AboutToShow: ['i', 'b'],
    AboutToShowGroup: ['ai', 'aiai'],
    Event: ['isvu', ''],
    EventGroup: ['a(isvu)', 'ai'],
  },
};

/** A tray icon's menu, which the desktop's panel asks for and shows. */
export class TrayMenu extends EventEmitter {
  readonly Version = 3;
  readonly Status = 'normal';
  readonly TextDirection = 'ltr';
  readonly IconThemePath: readonly string[] = [];
  #revision = 0;
  /** By id, the menu itself first. */
  #items: MenuItem[] = [];
  #entries: Entry[] = [];

  constructor(bus: SessionBus, path: string) {
    super();
    this.show([]);
    bus.offer(this, path, DESCRIPTION);
  }

  show(items: MenuItem[]): void {
    this.#items = [];
    this.#entries = [];
    this.#add({ submenu: items });
    this.emit('LayoutUpdated', ++this.#revision, 0);
  }

  GetLayout(id: number): readonly [revision: number, entry: Entry] {
    return [this.#revision, this.#entries[id] ?? this.#entries[0]!];
  }

  GetGroupProperties(ids: readonly number[]): readonly (readonly [id: number, properties: Properties])[] {
    const asked = ids.length > 0 ? ids : this.#entries.keys();
    return [...asked].map((id) => [id, this.#entries[id]?.[1] ?? []]);
  }

  GetProperty(id: number, name: string): Variant | undefined {
    return this.#entries[id]?.[1].find(([key]) => key === name)?.[1];
  }

  AboutToShow(): boolean {
    return false;
  }

  AboutToShowGroup(): readonly [number[], number[]] {
    return [[], []];
  }

  Event(id: number, kind: string): void {
    if (kind === 'clicked') this.#items[id]?.click?.();
  }

  EventGroup(events: readonly (readonly [id: number, kind: string])[]): readonly number[] {
    for (const [id, kind] of events) this.Event(id, kind);
    return [];
  }

  #add(item: MenuItem): Entry {
    const id = this.#items.push(item) - 1;
    const children = (item.submenu ?? []).map((child): Variant => ['(ia{sv}av)', this.#add(child)]);
    return (this.#entries[id] = [id, propertiesOf(item), children]);
  }
}

function propertiesOf({ type, label, role, enabled, submenu }: MenuItem): Properties {
  if (type === 'separator') return [['type', ['s', 'separator']]];
  return [
    ['label', ['s', toPanel(label ?? role ?? '')]],
    ['enabled', ['b', enabled !== false]],
    ...(submenu ? [['children-display', ['s', 'submenu']] as const] : []),
  ];
}

const SIGNS: Readonly<Record<string, string>> = { '&&': '&', '&': '_', _: '__' };

/** Electron marks the letter that chooses an item with "&", panels mark it with "_". */
function toPanel(label: string): string {
  return label.replace(/&&|&|_/g, (sign) => SIGNS[sign]!);
}
