export { default as MediaSwiper, default as USwiper } from './media-swiper.vue'
