export default [{ data: { id: 61540, user_id: 1011, user_name: '韩志强' } }]
