/**
 * Holds the instructions that appear below a picked tool. SourceStep looks them up by the id of
 * the source written as a string, so a key has to equal that id; an id without an entry simply
 * shows no guide. The hint is plain text and stands first, the address turns into a link that
 * opens in a new tab, and the notice follows under a dividing line.
 */
interface ExportGuide {
  readonly hint: string;
  /** Of the tool's own help. */
  readonly address?: string;
  /** Where the file goes besides. */
  readonly notice?: string;
}

/** How people get their data out of a tool, by the id of the source. */
export const EXPORT_GUIDES: Readonly<Partial<Record<string, ExportGuide>>> = {
  clickup: {
    hint: 'ClickUp → Workspace settings → Import / Export → Export CSV. Pick one Space at a time.',
    address: 'https://help.clickup.com/hc/en-us/articles/6310551109527-Export-task-data',
  },
  monday: {
    hint: 'monday.com → Board → ⋯ → More actions → Export board to Excel. Upload the .xlsx; one board per file (usually one board per project).',
    address: 'https://support.monday.com/hc/en-us/articles/26989749858578-Export-from-monday-to-Excel',
  },
  notion: {
    hint: "Notion → open the database → ⋯ menu → Export → Markdown & CSV. Unzip and upload the .csv (the per-page .md files in the sibling folder aren't used at this layer).",
    address: 'https://www.notion.com/help/export-your-content',
  },
  other: {
    hint: 'Upload any CSV, TSV, XLSX, or JSON export. Trello / Asana / Linear / Jira are recognized automatically; everything else is mapped by Claude.',
    notice:
      "We send your file to Anthropic's Claude to map it into Tallowmere projects. Recognized exports (Trello, Asana, Linear, Jira) skip the AI step entirely.",
  },
};
