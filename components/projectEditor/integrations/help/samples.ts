import { dayIn } from '#core/lib/time.ts';

/** A request with the keys of a new integration. */
export const basicRequest = () => `
curl -X POST '<webhook-url>' \\
  -H 'X-API-Key: <your-api-key>' \\
  -H 'Content-Type: application/json' \\
  -d '{
    "subject": "Contact form: booking page",
    "message": "Do you build booking pages, too?",
    "priority": "high",
    "due_date": "${dayIn(14)}",
    "assignee": "alex@example.com",
    "tags": ["website", "contact"]
  }'
`;

/** What the webhook plugin of Contact Form 7 sends, and what it fills. */
export const FORM_TAGS = `
Form tag         →  Mapping (in this UI)

"your-message"   →  detail           Description
"your-subject"   →  subject          Task Title
"your-email"     →  assignee_email   Assignee Email
"your-priority"  →  priority         Priority
`;

/** For the functions.php of a WordPress theme. */
export const WORDPRESS_HOOK = `
add_action( 'wpcf7_mail_sent', function () {
    $submission = WPCF7_Submission::get_instance();
    if ( ! $submission ) {
        return;
    }
    $data = $submission->get_posted_data();

    wp_remote_post( '<webhook-url>', array(
        'timeout' => 5,
        'headers' => array(
            'Content-Type' => 'application/json',
            'X-API-Key'    => '<your-api-key>',
        ),
        'body'    => wp_json_encode( array(
            'subject'  => 'Form: ' . ( empty( $data['your-subject'] ) ? 'New submission' : $data['your-subject'] ),
            'message'  => $data['your-message'] ?? '',
            'priority' => 'high',
            'tags'     => array( 'website-form' ),
        ) ),
    ) );
} );
`;
