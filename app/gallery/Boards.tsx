/*
 * Shows two boards over one list of boats, so a card moved on either board changes place on both.
 * The list is the single source: columns get their cards by filtering it on each render, and a
 * move replaces one boat in it.
 */
import { useState } from 'react';
import { Board } from '#ui/lists/Board.tsx';
import { Specimen } from './Specimen.tsx';

interface Boat {
  readonly id: number;
  readonly name: string;
  readonly place: string;
}

/**
 * The ids must match those in COLORED and the places given to BOATS, because a boat whose place
 * matches no column would appear nowhere.
 */
const PLACES = [
  { id: 'yard', title: 'In the yard', hint: 'Being built' },
  { id: 'water', title: 'On the water', hint: 'Sailing' },
  { id: 'sold', title: 'Sold', hint: 'Gone for good' },
];
const COLORED = [
  { id: 'yard', title: 'Yard', color: '#7239ea' },
  { id: 'water', title: 'Water', color: '#32cd32' },
  { id: 'sold', title: 'Elsewhere', color: '#a9a9a9' },
];

/**
 * Places alternate by index: Fulmar and Kittiwake start in the yard, Gannet and Petrel on the
 * water. Nothing starts as sold, which leaves that column empty for emptyText.
 */
const BOATS: readonly Boat[] = ['Fulmar', 'Gannet', 'Kittiwake', 'Petrel'].map((name, at) => ({
  id: at + 1,
  name,
  place: at % 2 ? 'water' : 'yard',
}));

export default function Boards() {
  const [boats, setBoats] = useState(BOATS);
  const cardsOf = (place: string) => boats.filter((boat) => boat.place === place);
  const shared = {
    nameOf: ({ name }: Boat) => name,
    onOpen: () => {},
    // Copies the moved boat with its new place and keeps its position in the list.
    onMove: ({ id }: Boat, place: string) =>
      setBoats(boats.map((boat) => (boat.id === id ? { ...boat, place } : boat))),
  };
  return (
    <>
      <Specimen label="Columns that share the width, with hints and a text where nothing is" className="">
        <Board
          {...shared}
          columns={PLACES.map((place) => ({ ...place, cards: cardsOf(place.id) }))}
          isFilled
          emptyText="Drag a boat here"
          className="h-60"
        >
          {drawBoat}
        </Board>
      </Specimen>
      <Specimen label="Columns of a fixed width, with colours" className="">
        <Board {...shared} columns={COLORED.map((place) => ({ ...place, cards: cardsOf(place.id) }))} className="h-60">
          {drawBoat}
        </Board>
      </Specimen>
    </>
  );
}

/**
 * Declared after the component that uses it, which works because it is read only on render, once
 * the module has loaded.
 */
const drawBoat = ({ name }: Boat) => <span className="font-medium">{name}</span>;
