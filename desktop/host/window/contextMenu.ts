import type { MenuItem, MenuRole, Platform, UnderPointer, Window } from '../platform.ts';
import { isForTheSystem } from './addresses.ts';
import { openOutside } from './openOutside.ts';

/** Offers what can be done with the thing under the pointer; nothing where there is nothing to do. */
export function offerContextMenu(platform: Platform, window: Window): void {
  window.webContents.on('context-menu', (_event, under) => {
    const groups = [linkItems(platform, under.linkURL), selectionItems(under), fieldItems(under)];
    const items = groups
      .filter((group) => group.length > 0)
      .flatMap((group, at) => (at > 0 ? [{ type: 'separator' } as const, ...group] : group));
    if (items.length > 0) platform.Menu.buildFromTemplate(items).popup({ window });
  });
}

function linkItems(platform: Platform, link: string): MenuItem[] {
  if (!link) return [];
  const copy = (text: string) => () => platform.clipboard.writeText(text);
  const open = () => openOutside(platform, link);
  if (link.startsWith('mailto:')) {
    const [address = ''] = link.slice('mailto:'.length).split('?');
    return [
      { label: 'Copy Email Address', click: copy(address) },
      { label: 'Send Email…', click: open },
    ];
  }
  if (link.startsWith('tel:')) {
    return [
      { label: 'Copy Phone Number', click: copy(link.slice('tel:'.length)) },
      { label: 'Call…', click: open },
    ];
  }
  if (link.startsWith('sms:')) {
    const [number = ''] = link.slice('sms:'.length).split('?');
    return [
      { label: 'Copy Phone Number', click: copy(number) },
      { label: 'Send Message…', click: open },
    ];
  }
  const copyLink = { label: 'Copy Link', click: copy(link) };
  return isForTheSystem(link) ? [copyLink, { label: 'Open Link in Browser', click: open }] : [copyLink];
}

function selectionItems({ selectionText }: UnderPointer): MenuItem[] {
  return selectionText.trim() ? [{ role: 'copy' }] : [];
}

function fieldItems({ isEditable, editFlags }: UnderPointer): MenuItem[] {
  if (!isEditable) return [];
  const roles: readonly (readonly [MenuRole, boolean])[] = [
    ['cut', editFlags.canCut],
    ['copy', editFlags.canCopy],
    ['paste', editFlags.canPaste],
    ['selectAll', editFlags.canSelectAll],
  ];
  return roles.filter(([, isPossible]) => isPossible).map(([role]) => ({ role }));
}
