import { withoutDirectionMarks } from '../lib/withoutDirectionMarks.ts';

/** Offers bytes to the person as a file to save. */
export function saveFile(content: Blob, name: string): void {
  const address = URL.createObjectURL(content);
  follow(name, { href: address });
  setTimeout(() => URL.revokeObjectURL(address), 1000); // the browser reads it after the click
}

/** Leaves a file to the browser, which saves it, or shows it in a tab of its own when another server has it. */
export function saveLinkedFile(address: string, name: string): void {
  follow(name, { href: address, target: '_blank', rel: 'noopener noreferrer' });
}

function follow(name: string, properties: Partial<HTMLAnchorElement>): void {
  const download = withoutDirectionMarks(name);
  const link = Object.assign(document.createElement('a'), { ...properties, download });
  document.body.append(link); // some browsers ignore a click on a link outside the page
  link.click();
  link.remove();
}
