/*
 * Shows LongList in two situations: 10,000 rows of one fixed height, and a conversation of
 * measured rows that can grow at both ends. The texts are computed from the row ids, so a message
 * keeps its words however often it is built.
 */
import { useState } from 'react';
import { LongList } from '#ui/lists/LongList.tsx';
import { Specimen } from './Specimen.tsx';

const WORDS = 'The ferry runs again from Monday, so the map needs its summer harbours, prices and hours back.'.split(
  ' ',
);

/** Rows of one to several lines. */
const messages = (first: number, count: number) =>
  Array.from({ length: count }, (_, at) => {
    const id = first + at;
    // The count runs from 4 to 63 words, and the id also sets the starting word. For id 10000 the
    // remainder is 20, which gives 24 words.
    const words = Array.from({ length: 4 + ((id * 7919) % 60) }, (_word, place) => WORDS[(id + place) % WORDS.length]);
    return { id, text: words.join(' ') };
  });

export default function LongLists() {
  return (
    <>
      <Specimen label="10,000 rows of one height; the one with the focus stays" className="tlm-card">
        <LongList label="Files" items={FILES} rowHeight={36} maxHeight={252}>
          {({ id }) => (
            <label className="flex h-full items-center gap-2 px-3">
              <input type="checkbox" className="tlm-checkbox" />
              File {id}
            </label>
          )}
        </LongList>
      </Specimen>
      <Specimen label="Conversation: opens at its end, grows at both without moving what is read">
        <Conversation />
      </Specimen>
    </>
  );
}

/**
 * Declared below the component that reads it, which works because LongLists runs after the module
 * has been evaluated. Being outside the component, the array keeps its identity between renders.
 */
const FILES = Array.from({ length: 10_000 }, (_, id) => ({ id }));

function Conversation() {
  // State rather than a ref: the element is null on the first render, and setting it renders again
  // so that LongList receives the scrolling box.
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  // Starts with ids 10000 to 10039, which leaves room below for older ones.
  const [listed, setListed] = useState(() => messages(10_000, 40));
  // The list starts with 40 messages and only grows, so a first entry exists. Ids stay
  // consecutive: loading older ones prepends 9960 to 9999, and the next new message is still 9960
  // + 80 = 10040.
  const first = listed[0]!.id;
  return (
    <div className="w-full max-w-lg">
      <div className="mb-2 flex gap-2">
        <button
          type="button"
          className="tlm-btn btn-secondary"
          onClick={() => setListed([...messages(first - 40, 40), ...listed])}
        >
          Load 40 older
        </button>
        <button
          type="button"
          className="tlm-btn btn-secondary"
          onClick={() => setListed([...listed, ...messages(first + listed.length, 1)])}
        >
          Add a message
        </button>
        <span className="self-center text-ink-3">{listed.length} messages</span>
      </div>
      <div ref={setBox} tabIndex={-1} className="tlm-card tlm-scrollbar h-80 overflow-y-auto p-3">
        <p className="pb-2 text-center text-12 text-ink-3">Earlier messages…</p>
        <LongList label="Messages" items={listed} rowHeight={60} isMeasured gap={8} box={box} isFromEnd>
          {({ id, text }) => (
            <p>
              <button type="button" className="text-ink-3 hover:underline">
                {id}
              </button>{' '}
              {text}
            </p>
          )}
        </LongList>
      </div>
    </div>
  );
}
