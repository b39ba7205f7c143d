import { languageName } from './languages.ts';

interface Guess {
  /** Empty when nothing speaks for any language. */
  readonly code: string;
  readonly name: string;
  readonly reliable: boolean;
}

const NO_GUESS: Guess = { code: '', name: '', reliable: false };

/** Letters of one script, and which share of a text has more than that of them when it is written in it. */
const SCRIPTS: readonly (readonly [letters: RegExp, share: number, code: string])[] = [
  [/[\u3040-\u30ff]/g, 0.1, 'ja'],
  [/[\uac00-\ud7af]/g, 0.1, 'ko'],
  [/[\u4e00-\u9fff]/g, 0.2, 'zh'],
  [/[\u0600-\u06ff]/g, 0.2, 'ar'],
  [/[\u0590-\u05ff]/g, 0.2, 'he'],
  [/[\u0370-\u03ff]/g, 0.2, 'el'],
  [/[\u0e00-\u0e7f]/g, 0.2, 'th'],
  [/[\u0900-\u097f]/g, 0.2, 'hi'],
  [/[\u0400-\u04ff]/g, 0.2, 'ru'],
];

/** Small words that most texts have. Of two languages with as many, the earlier one wins. */
const WORDS = {
  en: 'the and you that have for not with this but are your what can will please thanks',
  es: 'el la los las que de para por con una pero gracias hola está esto porque puedo necesito',
  fr: "le la les que de pour avec une mais merci bonjour est vous pas je nous s'il plaît",
  de: 'der die das und ich nicht mit für aber danke hallo ist auch eine bitte haben wird',
  pt: 'o a os que de para com uma mas obrigado olá está isto porque preciso você não',
  it: 'il la che di per con una ma grazie ciao sono questo perché non anche molto',
  nl: 'de het een en ik niet met voor maar dank hallo is ook graag hebben wordt',
  pl: 'nie to jest się na dla ale dziękuję cześć proszę tak co jak przez który',
};

/** Guesses in which language somebody writes, from its letters and its smallest words. */
export function detectTextLanguage(typed: string): Guess {
  const text = typed.trim();
  if (text.length < 8) return NO_GUESS;

  const letters = text.replace(/\P{L}/gu, '');
  const script = SCRIPTS.find(([own, share]) => (letters.match(own)?.length ?? 0) / letters.length > share)?.[2];
  if (script) return guess(script === 'ru' && /[іїєґ]/i.test(text) ? 'uk' : script);

  if (text.split(/\s+/).length < 3) return NO_GUESS;
  const found = new Set(
    text
      .toLowerCase()
      .replaceAll('’', "'")
      .match(/[\p{L}']+/gu),
  );
  if (found.size === 0) return NO_GUESS;
  const [english, ...others] = Object.entries(WORDS).map(([code, words]) => ({
    code,
    score: words.split(' ').filter((word) => found.has(word)).length,
  }));
  const best = others.reduce((first, next) => (next.score > first.score ? next : first));
  const isOther = best.score >= 2 && best.score > english!.score;
  return isOther ? guess(best.code) : guess('en', english!.score >= 1);
}

const guess = (code: string, reliable = true): Guess => ({ code, name: languageName(code), reliable });
