import { Image } from '@tiptap/extension-image';
import type { Node } from '@tiptap/pm/model';
import { DOMSerializer } from '@tiptap/pm/model';

/** A picture in a line of text. */
export const InlineImage = Image.extend({
  // The same element stays when only the address changes, so that the browser shows the old picture until it has the new.
  addNodeView() {
    return ({ node }) => {
      const image = draw(node);
      const update = (next: Node) => {
        if (next.type !== node.type) return false;
        for (const { name, value } of draw(next).attributes) image.setAttribute(name, value);
        return true;
      };
      return { dom: image, update };
    };
  },
}).configure({
  inline: true,
  allowBase64: true,
  HTMLAttributes: { style: 'height: 150px; border-radius:7px; display: inline;' },
});

function draw(node: Node): HTMLElement {
  return DOMSerializer.renderSpec(document, node.type.spec.toDOM!(node)).dom as HTMLElement;
}
