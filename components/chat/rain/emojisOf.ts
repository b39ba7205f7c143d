/** A flag, or one emoji with what is joined to it. */
const EMOJI =
  /\p{Regional_Indicator}{2}|\p{Emoji}\p{Emoji_Modifier}?\ufe0f?(?:\u200d\p{Emoji}\p{Emoji_Modifier}?\ufe0f?)*/gu;

/** The emojis of a text, in order. Digits, "#" and "*" only count as emojis to Unicode. */
export function emojisOf(text: string | null | undefined): readonly string[] {
  return (text?.match(EMOJI) ?? []).filter((found) => !/^[\d#*]/.test(found));
}
