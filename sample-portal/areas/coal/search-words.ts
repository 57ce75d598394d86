import { answer, post, visitor } from '../../portal'

/** The most frequent searches for videos and for posts. */
const inVideos = ['六零块试烧', '二五籽', '装车现场', '榆林煤价', '水洗煤', '煤矿排队']
const inPosts = ['求购粉煤', '四九块现货', '神木回程车', '长期供煤', '焦煤', '煤泥']

post('/find_goods/get_search_hot_words', visitor(() => answer(inVideos)))
post('/post/get_search_hot_words', visitor(() => answer(inPosts)))
