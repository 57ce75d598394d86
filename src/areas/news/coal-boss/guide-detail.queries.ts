/**
 * Provides one query whose `detail` holds a title, media paths and HTML text.
 */
export default [{ detail: { title_one: '怎么下单买煤？', content: 'video/guide-yard-1.jpg', audio_content: 'video/guide-yard-1.mp4', rich_text: '<p>选好规格和车数，点“立即下单”。</p>' } }]
