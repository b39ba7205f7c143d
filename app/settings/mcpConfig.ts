/** What an AI client reads about the server that answers it. The path and the key are for the person to fill in. */
export const mcpConfig = (backend: string) => `{
  "mcpServers": {
    "tallowmere": {
      "command": "node",
      "args": ["/absolute/path/to/tallowmere-mcp/start.js"],
      "env": {
        "TALLOWMERE_API_TOKEN": "<paste an API key from Settings → Security>",
        "TALLOWMERE_API_URL": ${JSON.stringify(backend)}
      }
    }
  }
}`;
