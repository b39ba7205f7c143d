/** Where repositories are sought when the settings name no folder. Written in when the program is built. */
declare const __GIT_BASE_DIR__: string;
/** Address of the REST backend. */
declare const __API_BASE__: string;
