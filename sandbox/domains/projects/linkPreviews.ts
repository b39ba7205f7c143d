/*
 * Fetches a web page and tells its title, description, picture and icon. The beginning of the page
 * is searched with regular expressions instead of being parsed: `tagWith` finds a tag,
 * `attributeOf` takes a value out of it, and `plain` decodes that. What is missing or empty comes
 * out as undefined, so that each `??` goes on to the next source.
 */
import { found, invalid, type Routes } from '../../call.ts';
import { decodeHtml } from '../../decodeHtml.ts';

/** Milliseconds. */
const PATIENCE = 5000;
/** Characters: what a page says of itself stands at its beginning. */
const READ = 200_000;

export const linkPreviews: Routes = {
  // What a page says of itself. Sent without a token, as uploads are.
  'POST /tallowmere-api-socket-server/meta-scrape': {
    for: 'everyone',
    needs: ['url'],
    async answer({ sent }) {
      const address = URL.parse(String(sent.url));
      if (!address || !/^https?:$/.test(address.protocol)) throw invalid({ url: ['That is no web address.'] });
      const page = found(await readPage(address), 'Page');
      // Links may be relative: '/pin.svg' becomes that path on the page's own host. What cannot be
      // resolved becomes null.
      const absolute = (link: string | undefined) => (link && URL.parse(link, address)?.href) ?? null;
      return {
        title: metaOf('og:title', page) ?? plain(/<title[^<>]*>([^<]*)/i.exec(page)?.[1]) ?? address.host,
        description: metaOf('og:description', page) ?? metaOf('description', page) ?? null,
        image: absolute(metaOf('og:image', page)),
        icon: absolute(attributeOf('href', tagWith(/\brel=["'](?:shortcut )?icon["']/i, page)) ?? '/favicon.ico'),
      };
    },
  },
};

/** None for what cannot be reached in time or is no page. */
async function readPage(address: URL): Promise<string | undefined> {
  try {
    // The time limit covers the reading of the body as well, so a page that trickles in ends in
    // the `catch`.
    const response = await fetch(address, { signal: AbortSignal.timeout(PATIENCE) });
    if (!response.ok || !response.headers.get('content-type')?.startsWith('text/html')) return undefined;
    let page = '';
    for await (const part of response.body!.pipeThrough(new TextDecoderStream())) {
      page += part;
      // Leaving the loop cancels the stream, so the rest is not read. The last part is kept whole,
      // so the text can be somewhat longer than `READ`.
      if (page.length > READ) break;
    }
    return page;
  } catch {
    return undefined;
  }
}

/**
 * The `$` also accepts a last tag that was cut off where the reading stopped.
 */
const tagWith = (attribute: RegExp, page: string) =>
  page.match(/<(?:meta|link)\b[^>]*(?:>|$)/gi)?.find((tag) => attribute.test(tag));

const attributeOf = (name: string, tag: string | undefined) =>
  plain(
    new RegExp(`\\b${name}=(?:"([^"]*)"|'([^']*)')`, 'i')
      .exec(tag ?? '')
      ?.slice(1)
      .find(Boolean),
  );

const metaOf = (name: string, page: string) =>
  attributeOf('content', tagWith(new RegExp(`\\b(?:property|name)=["']${name}["']`, 'i'), page));

/**
 * `||` rather than `??`, as an empty text has to become undefined, too.
 */
const plain = (text: string | undefined) => (text && decodeHtml(text).trim()) || undefined;
