/** True while an input method composes text: Enter and Escape belong to it then. */
export function isComposing(event: KeyboardEvent): boolean {
  return event.isComposing || event.keyCode === 229; // 229: Safari's key press that ends the composing
}
