interface SentenceByProps {
  readonly name: string | undefined;
  /** Begins with their name, or with what they did. */
  readonly text: string;
}

/** What somebody did. Their name has a direction of its own: one in Arabic doesn't turn an English sentence round. */
export function SentenceBy({ name, text }: SentenceByProps) {
  const start = name && text.startsWith(`${name} `) ? name : '';
  return (
    <>
      {start && <bdi>{start}</bdi>}
      <bdi>{text.slice(start.length)}</bdi>
    </>
  );
}
