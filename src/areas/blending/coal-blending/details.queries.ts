const resData = {
  coalType: [
    { coal: 1, coalName: '煤源1', proportion: 0.2778, weight: 277.8 },
    { coal: 2, coalName: '煤源2', proportion: 0.7222, weight: 722.2 },
  ],
  resultData: { calorificValue: 5150, price: 588.84, mt: 14.73, st_ar: 0.54, aar: 14.12, vart: 29.52, fcad: '', crc: '', have_freight: true, coal_funds: 548836.6, freight_funds: 40000 },
}

export default [{ resData }, {}]
