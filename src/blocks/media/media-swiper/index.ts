export { default as USwiper } from './media-swiper.vue'
