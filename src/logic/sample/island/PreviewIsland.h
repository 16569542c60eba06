#pragma once

#include "parser/sample/Sample.h"

#include <string>

namespace client {
class IoBuffer;
}

// An island on the world map.
class PreviewIsland : public engine::Copying<PreviewIsland, Sample> {
public:
    static engine::Ref<PreviewIsland> bytesReadPreviewIsland(client::IoBuffer* buffer);
    void bytesRead(client::IoBuffer* buffer) override;
    std::string toString() const override;

    bool getIsPlayer() const { return m_isPlayer; }
    void setIsPlayer(bool isPlayer) { m_isPlayer = isPlayer; }
    int getIndex() const { return m_index; }
    void setIndex(int index) { m_index = index; }
    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    const std::string& getSelectStyle() const { return m_selectStyle; }
    void setSelectStyle(std::string selectStyle) { m_selectStyle = std::move(selectStyle); }
    const std::string& getBgStyle() const { return m_bgStyle; }
    void setBgStyle(std::string bgStyle) { m_bgStyle = std::move(bgStyle); }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    float getProduct() const { return m_product; }
    void setProduct(float product) { m_product = product; }
    int getState() const { return m_state; }
    void setState(int state) { m_state = state; }
    int getOwnedState() const { return m_ownedState; }
    int getPlayerSid() const { return m_playerSid; }
    bool getIsAlly() const { return m_isAlly; }
    void setIsAlly(bool isAlly) { m_isAlly = isAlly; }
    bool getIsAllEnemy() const { return m_isAllEnemy; }
    bool getIsAllDeclare() const { return m_isAllDeclare; }
    int getPictureSid() const { return m_pictureSid; }
    int getColorSid() const { return m_colorSid; }
    int getModelSid() const { return m_modelSid; }
    int getTittleSid() const { return m_tittleSid; }
    bool getCamouflage() const { return m_camouflage; }
    void setCamouflage(bool camouflage) { m_camouflage = camouflage; }

private:
    bool m_isPlayer = false; // a player lives on the island
    int m_index = 0; // the island's cell on the world map
    int m_level = 0;
    std::string m_name; // the key of a text, or the name of the player who lives here
    std::string m_style; // this and the next two are pictures' names
    std::string m_selectStyle;
    std::string m_bgStyle;
    int m_type = 0;
    float m_product = 0; // how much a fleet gathers on the island in a minute
    int m_state = 0;
    int m_ownedState = 0;
    int m_playerSid = 0;
    bool m_isAlly = false;
    bool m_isAllEnemy = false;
    bool m_isAllDeclare = false;
    int m_pictureSid = 0; // this and the next two sids make the banner of the alliance whose member lives here
    int m_colorSid = 0;
    int m_modelSid = 0;
    int m_tittleSid = 0;
    bool m_camouflage = false; // the player who lives here has disguised the island: it looks like its template
};
