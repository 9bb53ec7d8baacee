const picture = (id: string) => `{origin}/ccms-api/attachments/download/${id}?project=mobile_de_ruvo_extras`

export const carousels: Record<string, object> = {
  home: {
    name: 'Aktuelles',
    carouselMobileItem: [
      {
        name: 'winter',
        order: 1,
        header: { text: 'Doppelte Punkte im Januar', color: '#FFFFFF' },
        subHeader: { text: 'Auf jede Premium-Wäsche', color: 'rgba(255,255,255,0.8)' },
        image: { backgroundColor: '#0C479D', backgroundImage: picture('carousel-winter') },
        button: { text: 'Mehr erfahren', url: '{web}/pages/program-information' },
      },
      {
        name: 'friends',
        order: 2,
        header: { text: 'Freunde werben' },
        subHeader: { text: '1.000 Punkte für jeden, der mitmacht' },
        image: { backgroundImage: picture('shortcut-friends') },
        button: { text: 'Freunde einladen', url: '{web}/invitations/invitations' },
      },
    ],
  },
}

export const stories: Record<string, object> = {
  welcome: {
    title: 'Willkommen',
    description: 'In drei Bildern',
    iconId: 'about-station',
    storyItems: [
      { url: '{web}/pages/program-information', imageId: 'about-station', isVideo: false, duration: 5 },
      { imageId: 'shortcut-wash', isVideo: false, duration: 5, description: 'Waschen' },
      { imageId: 'shortcut-friends', isVideo: false, duration: 5, description: 'Freunde werben' },
    ],
  },
}
